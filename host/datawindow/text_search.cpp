/*
 * Searches UTF-8 bytes for a text that the constructor has put in lower case. `find` tests sixteen
 * starting places at once by the first and last byte, and `is_at` confirms each candidate. Case is
 * ignored for a to z alone, so `serves` has to be asked first; it also rules out the empty text,
 * which has no first byte.
 */
#include "host/datawindow/text_search.h"

#include <QString>
#include <algorithm>
#include <array>
#include <bit>
#include <cstring>

namespace host {
namespace {

using bytes = unsigned char __attribute__((vector_size(16)));

bool is_letter(char c) {
    return c >= 'a' && c <= 'z';
}

/// Compares many bytes with one character, in either case if it is a letter.
class either_case {
public:
    explicit either_case(char c) {
        std::memset(&sought_, c, sizeof sought_);
        std::memset(&ignored_, is_letter(c) ? 0x20 : 0, sizeof ignored_);
    }
    bytes operator()(const char* at) const {
        bytes block;
        std::memcpy(&block, at, sizeof block);
        // Setting 0x20 turns 'A' (0x41) into 'a' (0x61). Each byte that matches becomes 0xff, the
        // others 0.
        return (block | ignored_) == sought_;
    }

private:
    bytes sought_, ignored_;
};

}  // namespace

text_search::text_search(QStringView sought) : sought_{sought.toString().toLower().toUtf8().toStdString()} {}

bool text_search::serves(QStringView sought) {
    return !sought.isEmpty() && std::ranges::all_of(sought, [](QChar c) {
        // A surrogate is half a character and does not tell whether that has two cases, so it is
        // refused.
        return c.unicode() < 128 || (!c.isSurrogate() && c.toLower() == c.toUpper());
    });
}

bool text_search::is_at(const char* place) const {
    return std::ranges::all_of(sought_, [&](char c) {
        const char held = *place++;
        return held == c || (is_letter(c) && (held | 0x20) == c);
    });
}

std::size_t text_search::find(std::string_view text, std::size_t from) const {
    const auto* const data = text.data();
    const auto length = sought_.size();
    // A block of places at a time: only where the first and the last character fit is the text compared.
    const either_case first{sought_.front()}, last{sought_.back()};
    // The block for the last character ends at from + length + 15, which this bound keeps inside
    // the text.
    for (; from + sizeof(bytes) + length <= text.size(); from += sizeof(bytes)) {
        const bytes fitting = first(data + from) & last(data + from + length - 1);
        std::array<std::uint64_t, 2> halves;
        std::memcpy(&halves, &fitting, sizeof halves);
        for (std::size_t half = 0; half < halves.size(); ++half)
            for (auto left = halves[half]; left != 0;) {
                // With the lowest byte first in memory, a hit at byte 3 has 24 zero bits below it,
                // and 24 / 8 = 3. Places are thus tried in ascending order.
                const auto byte = static_cast<std::size_t>(std::countr_zero(left) / 8);
                if (const auto place = from + 8 * half + byte; is_at(data + place))
                    return place;
                left &= ~(0xffull << 8 * byte);
            }
    }
    // The rest is too short for whole blocks and is compared place by place.
    for (; from + length <= text.size(); ++from)
        if (is_at(data + from))
            return from;
    // A caller can add the length to this without wrapping round to a small number.
    return std::string_view::npos - length;
}

}  // namespace host
