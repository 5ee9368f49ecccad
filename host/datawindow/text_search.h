#pragma once

#include <QStringView>
#include <string>
#include <string_view>

namespace host {

/// Finds a text anywhere in texts of UTF-8, Latin letters in either case.
class text_search {
public:
    explicit text_search(QStringView sought);

    bool in(std::string_view text) const;

    /// False for texts with other letters that have two cases: those need a comparison by characters.
    static bool serves(QStringView sought);

private:
    std::string sought_;  ///< in lower case
};

}  // namespace host
