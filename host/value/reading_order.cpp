#include "host/value/reading_order.h"

#include <QCollator>
#include <algorithm>
#include <array>
#include <vector>

namespace host {
namespace {

constexpr char32_t first_ideograph = 0x4e00, last_ideograph = 0x9fff;

/// The places of the common ideographs among each other.
using places = std::array<std::uint16_t, last_ideograph - first_ideograph + 1>;

places sorted_by_reading() {
    const QCollator chinese{QLocale{QLocale::Chinese, QLocale::China}};
    std::vector<std::pair<QCollatorSortKey, char32_t>> keys;
    keys.reserve(std::tuple_size_v<places>);
    for (auto one = first_ideograph; one <= last_ideograph; ++one)
        // As a name, which it nearly always is, this one is read like the other.
        keys.emplace_back(chinese.sortKey(QChar{one == u'曾' ? u'增' : static_cast<char16_t>(one)}), one);
    std::ranges::stable_sort(keys, [](const auto& a, const auto& b) { return a.first.compare(b.first) < 0; });
    places result{};
    for (std::size_t i = 0; i < keys.size(); ++i)
        result[keys[i].second - first_ideograph] = static_cast<std::uint16_t>(i);
    return result;
}

/// A character as bits that compare like it; none begins as another one ends.
struct weight {
    std::uint32_t code;
    int bits;
};

weight weight_of(char32_t character) {
    if (character < 0x80)
        return {character >= 'A' && character <= 'Z' ? character | 0x20 : character, 8};
    if (character >= first_ideograph && character <= last_ideograph) {
        static const places places = sorted_by_reading();
        return {0x8100u + places[character - first_ideograph], 16};
    }
    if (character < 0x10000)
        return {0x800000u | QChar::toCaseFolded(character), 24};
    return {0xff000000u | character, 32};
}

/// Reads one character and goes on behind it. What is no UTF-8 is read somehow, but not beyond the end.
char32_t next(const char*& at, const char* end) {
    const auto lead = static_cast<unsigned char>(*at++);
    if (lead < 0xc0)
        return lead;
    const int more = lead < 0xe0 ? 1 : lead < 0xf0 ? 2 : 3;
    char32_t result = lead & (0x3f >> more);
    for (int i = 0; i < more && at != end; ++i) result = result << 6 | (static_cast<unsigned char>(*at++) & 0x3f);
    return result;
}

char32_t next(const QChar*& at, const QChar* end) {
    const QChar first = *at++;
    return first.isHighSurrogate() && at != end ? QChar::surrogateToUcs4(first, *at++) : first.unicode();
}

/// The rest of a character, which is not read alone.
bool goes_on(char unit) {
    return (unit & 0xc0) == 0x80;
}
bool goes_on(QChar unit) {
    return unit.isLowSurrogate();
}

template <class Unit>
std::strong_ordering compare(const Unit* a, const Unit* a_end, const Unit* b, const Unit* b_end) {
    const auto* start = a;
    std::tie(a, b) = std::mismatch(a, a_end, b, b_end);
    while (a != start && ((a != a_end && goes_on(*a)) || (b != b_end && goes_on(*b)))) --a, --b;
    while (a != a_end && b != b_end) {
        const auto first = weight_of(next(a, a_end)), second = weight_of(next(b, b_end));
        if (first.code != second.code)
            return first.code << (32 - first.bits) <=> second.code << (32 - second.bits);
    }
    return (a != a_end) <=> (b != b_end);
}

}  // namespace

std::strong_ordering compare_readings(std::string_view utf8, std::string_view other) {
    return compare(utf8.data(), utf8.data() + utf8.size(), other.data(), other.data() + other.size());
}

std::strong_ordering compare_readings(QStringView text, QStringView other) {
    return compare(text.begin(), text.end(), other.begin(), other.end());
}

std::uint64_t reading_head(std::string_view utf8) {
    std::uint64_t head = 0;
    const auto* at = utf8.data();
    for (int room = 64; room > 0 && at != utf8.data() + utf8.size();) {
        const auto [code, bits] = weight_of(next(at, utf8.data() + utf8.size()));
        room -= bits;
        head |= room >= 0 ? std::uint64_t{code} << room : code >> -room;
    }
    return head;
}

}  // namespace host
