#include "host/datawindow/text_search.h"

#include <QString>
#include <algorithm>
#include <array>

namespace host {
namespace {

constexpr auto lower = [] {
    std::array<unsigned char, 256> table{};
    for (int i = 0; i < 256; ++i) table[i] = static_cast<unsigned char>(i >= 'A' && i <= 'Z' ? i + 32 : i);
    return table;
}();

unsigned char folded(char c) {
    return lower[static_cast<unsigned char>(c)];
}

}  // namespace

text_search::text_search(QStringView sought) : sought_{sought.toString().toLower().toUtf8().toStdString()} {}

bool text_search::serves(QStringView sought) {
    return std::ranges::all_of(
        sought, [](QChar c) { return c.unicode() < 128 || (!c.isSurrogate() && c.toLower() == c.toUpper()); });
}

bool text_search::in(std::string_view text) const {
    if (text.size() < sought_.size())
        return false;
    if (sought_.empty())
        return true;
    const auto first = static_cast<unsigned char>(sought_.front());
    const auto* end = text.data() + text.size() - sought_.size();
    for (const auto* at = text.data(); at <= end; ++at)
        if (folded(*at) == first && std::equal(sought_.begin() + 1, sought_.end(), at + 1,
                                               [](char a, char b) { return a == static_cast<char>(folded(b)); }))
            return true;
    return false;
}

}  // namespace host
