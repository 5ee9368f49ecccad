#include "host/value/reading_order.h"

#include <QCollator>
#include <algorithm>
#include <array>
#include <vector>

namespace host {
namespace {

constexpr char32_t first_ideograph = 0x4e00, last_ideograph = 0x9fff;

/// For each common ideograph its place in the order of pronunciation, from 0x8100.
using places = std::array<char16_t, last_ideograph - first_ideograph + 1>;

places sorted_by_reading() {
    const QCollator chinese{QLocale{QLocale::Chinese, QLocale::China}};
    std::vector<std::pair<QCollatorSortKey, char32_t>> keys;
    keys.reserve(std::tuple_size_v<places>);
    for (auto one = first_ideograph; one <= last_ideograph; ++one)
        // 曾 is nearly always a surname, which sounds like 增.
        keys.emplace_back(chinese.sortKey(QChar{one == u'曾' ? u'增' : static_cast<char16_t>(one)}), one);
    std::ranges::stable_sort(keys, [](const auto& a, const auto& b) { return a.first.compare(b.first) < 0; });
    places result{};
    for (std::size_t i = 0; i < keys.size(); ++i)
        result[keys[i].second - first_ideograph] = static_cast<char16_t>(0x8100 + i);
    return result;
}

}  // namespace

std::string reading_key(QStringView text) {
    std::string key;
    for (const QChar character : text) {
        auto code = character.toCaseFolded().unicode();
        if (code >= first_ideograph && code <= last_ideograph) {
            static const places places = sorted_by_reading();
            code = places[code - first_ideograph];
        } else if (code >= 0x80) {
            // Other characters come before the common ideographs, surrogates such as rare ideographs after them.
            key += character.isSurrogate() ? '\xff' : '\x80';
        }
        if (code >= 0x80)
            key += static_cast<char>(code >> 8);
        key += static_cast<char>(code);
    }
    return key;
}

}  // namespace host
