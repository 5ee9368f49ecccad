#pragma once

#include <QStringView>
#include <string>
#include <string_view>

namespace host {

/// Finds a text in a long run of UTF-8, Latin letters in either case.
class text_search {
public:
    explicit text_search(QStringView sought);

    /// The first place at or behind `from`; far beyond the end when there is none.
    std::size_t find(std::string_view text, std::size_t from) const;
    std::size_t size() const { return sought_.size(); }

    /// False for an empty text, and for one with other letters that have two cases: those need a comparison by
    /// characters.
    static bool serves(QStringView sought);

    bool operator==(const text_search&) const = default;

private:
    bool is_at(const char* place) const;

    std::string sought_;  ///< in lower case
};

}  // namespace host
