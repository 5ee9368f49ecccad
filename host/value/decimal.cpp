/*
 * Does decimal arithmetic on a coefficient of up to 38 digits and a number of decimal places, the
 * scale. Most operators try 128 bits first and turn to 512 bits when those are too narrow. Results
 * that may leave the range go through fit, which gives up places by rounding, throws when the
 * whole part alone is too large, and strips zeros behind the places to be shown. The binary
 * operators test for null first, because a null number still holds a coefficient.
 */
#include "host/value/decimal.h"

#include <array>
#include <boost/multiprecision/cpp_int.hpp>
#include <charconv>
#include <cmath>
#include <limits>

#include "host/object/script_error.h"

namespace host {
namespace {

using int128 = __int128;
// Wide enough for every intermediate result of two numbers of 38 digits.
using wide = boost::multiprecision::int512_t;

constexpr int max_digits = 38;
constexpr int quotient_places = 18;

// powers[i] is 10^i. 10^38 is the largest power of ten that a signed 128-bit number holds, which
// sets max_digits.
constexpr auto powers = [] {
    std::array<int128, max_digits + 1> table{1};
    for (int i = 1; i <= max_digits; ++i) table[i] = table[i - 1] * 10;
    return table;
}();
constexpr int128 limit = powers[max_digits] - 1;

constexpr bool within(int128 number) {
    return number <= limit && number >= -limit;
}

wide power(int exponent) {
    return exponent <= max_digits ? wide{powers[exponent]} : powers[max_digits] * power(exponent - max_digits);
}

/// number / divisor, halves away from zero.
template <class Integer>
Integer divide(const Integer& number, const Integer& divisor) {
    Integer quotient = number / divisor;
    Integer rest = number % divisor;
    // The sign comes from the operands, because the quotient may be 0: -5 / 10 has quotient 0 and
    // must still round to -1.
    const bool negative = (number < 0) != (divisor < 0);
    if (rest < 0)
        rest = -rest;
    const Integer size = divisor < 0 ? Integer{-divisor} : divisor;
    // Compares the rest with what is missing to the divisor, as doubling the rest could overflow.
    // For -25 / 10 the quotient is -2 and the rest 5, not below 10 - 5, so the result is -3; for
    // 24 / 10 the rest 4 is below 6 and 2 stays.
    if (rest < size - rest)
        return quotient;
    return negative ? Integer{quotient - 1} : Integer{quotient + 1};
}

/// Drops the last `places` digits, and rounds.
wide drop(const wide& number, int places) {
    return places > 0 ? divide(number, power(places)) : number;
}
int128 drop(int128 number, int places) {
    // At most 38 digits divided by 10^39 or more round to 0, and the table has no such power.
    return places > max_digits ? 0 : places > 0 ? divide(number, powers[places]) : number;
}

/// False when the result does not fit.
bool shift(int128 number, int places, int128& result) {
    // True means only that the result fits 128 bits; it may still be beyond `limit`, so callers
    // that need 38 digits check it with within or fit. `places` must not be negative, as it is an
    // index into the table.
    if (places == 0) {
        result = number;
        return true;
    }
    return places <= max_digits && !__builtin_mul_overflow(number, powers[places], &result);
}

[[noreturn]] void throw_overflow() {
    throw script_error{script_error::overflow, "数值太大"};
}

}  // namespace

/// Brings a result into range, and drops the zeros behind `shown` places.
template <class Wide>
decimal decimal::fit(Wide number, int scale, int shown) {
    if (scale > max_digits) {
        number = drop(number, scale - max_digits);
        scale = max_digits;
    }
    if constexpr (!std::is_same_v<Wide, int128>) {
        // Each turn gives up one decimal place. With none left, the whole part itself has more
        // than 38 digits.
        while (number > limit || number < -limit) {
            if (scale == 0)
                throw_overflow();
            number = drop(number, 1);
            --scale;
        }
        return fit(static_cast<int128>(number), scale, shown);
    } else {
        // Halving steps remove any run of up to 63 zeros in six tests. 1 / 8 arrives as 125
        // followed by 15 zeros at scale 18; the steps 8, 4, 2 and 1 leave 125 at scale 3, which is
        // 0.125.
        for (const int places : {32, 16, 8, 4, 2, 1})
            if (scale - places >= shown && number % powers[places] == 0) {
                number /= powers[places];
                scale -= places;
            }
        return {number, scale};
    }
}

decimal::decimal(double real) {
    if (std::isnan(real)) {
        null_ = true;
        return;
    }
    // Whole numbers of this size convert exactly, without the way through text.
    if (std::abs(real) < 1e15 && real == std::trunc(real)) {
        coefficient_ = static_cast<long long>(real);
        return;
    }
    char digits[32];
    // The shortest digits make 0.1 exactly 0.1, not the long binary fraction behind it. Infinity
    // becomes letters that parse refuses, and so ends as an overflow.
    const auto end = std::to_chars(digits, digits + sizeof digits, real).ptr;
    const auto parsed = parse(QString::fromLatin1(digits, end - digits));
    if (!parsed)
        throw_overflow();
    *this = *parsed;
}

decimal decimal::scaled(long long coefficient, int scale) {
    // scaled(5, -3) is 5000 at scale 0. The product is made in 512 bits because it may not fit
    // 128.
    if (scale < 0)
        return fit(wide{coefficient} * power(-scale), 0, 0);
    return fit(int128{coefficient}, scale, scale);
}

// Collects the digits into one whole number and counts those behind the point: 12.50 becomes 1250
// at scale 2. An exponent then only moves the scale. Any character left over makes the text
// invalid.
std::optional<decimal> decimal::parse(QStringView text) {
    const auto* at = text.begin();
    const auto* const end = text.end();
    const auto is_digit = [&] { return at != end && *at >= u'0' && *at <= u'9'; };
    const auto sign = [&] {
        const bool negative = at != end && *at == u'-';
        if (negative || (at != end && *at == u'+'))
            ++at;
        return negative;
    };

    const bool negative = sign();
    int128 number = 0;
    int scale = 0;
    bool digits = false, rounded_up = false, full = false;
    for (bool fraction = false;; ++at) {
        if (at != end && *at == u'.' && !fraction) {
            fraction = true;
            continue;
        }
        if (!is_digit())
            break;
        digits = true;
        const int digit = at->unicode() - u'0';
        // Tests whether number * 10 + digit would pass the limit, without computing it. From then
        // on further whole digits make the text invalid, while further decimals are dropped and
        // the first of them decides the rounding.
        if (!full && number > (limit - digit) / 10) {
            full = true;
            rounded_up = digit >= 5;
        }
        if (full) {
            if (!fraction)
                return std::nullopt;
            continue;
        }
        number = number * 10 + digit;
        scale += fraction;
    }
    if (!digits)
        return std::nullopt;
    if (rounded_up && number < limit)
        ++number;

    if (at != end && (*at == u'e' || *at == u'E')) {
        ++at;
        const bool down = sign();
        if (!is_digit())
            return std::nullopt;
        int exponent = 0;
        // The cap keeps a long exponent from overflowing int, and lies far beyond any power that
        // fits.
        for (; is_digit(); ++at) exponent = std::min(exponent * 10 + (at->unicode() - u'0'), 10000);
        scale += down ? exponent : -exponent;
    }
    if (at != end)
        return std::nullopt;

    // 1.5e3 arrives here as 15 at scale -2 and becomes 1500. Zero is left out, so that 0e9999 is
    // simply 0.
    if (scale < 0) {
        if (number != 0 && (!shift(number, -scale, number) || !within(number)))
            return std::nullopt;
        scale = 0;
    }
    // Showing the typed scale keeps the zeros of 12.50.
    return fit(negative ? -number : number, scale, std::min(scale, max_digits));
}

std::optional<long long> decimal::coefficient(int scale) const {
    int128 number = coefficient_;
    // Fewer places than wanted are filled with zeros, more are rounded by drop: 1.255 gives 12550
    // at scale 4 and 126 at scale 2.
    if (null_ || (scale > scale_ && !shift(number, scale - scale_, number)))
        return std::nullopt;
    number = drop(number, scale_ - scale);
    if (number > std::numeric_limits<long long>::max() || number < std::numeric_limits<long long>::min())
        return std::nullopt;
    return static_cast<long long>(number);
}

decimal decimal::round(int places) const {
    // A number with fewer places is not padded: 1.5 rounded to 2 places stays 1.5.
    if (null_ || places >= scale_)
        return *this;
    const int128 number = drop(coefficient_, scale_ - places);
    if (places >= 0)
        return {number, places};
    // 1250 rounded to -2 places is 13 here and becomes 1300. Rounding up can add a 39th digit,
    // which fit refuses.
    return fit(wide{number} * power(-places), 0, 0);
}

decimal decimal::truncate() const {
    return null_ ? *this : decimal{coefficient_ / powers[scale_], 0};
}

long long decimal::to_integer() const {
    if (null_)
        return 0;
    const auto whole = coefficient(0);
    if (!whole)
        throw_overflow();
    return *whole;
}

double decimal::to_double() const {
    // Both are exact as doubles, so only the division rounds.
    if (scale_ <= 22 && coefficient_ <= 1LL << 53 && coefficient_ >= -(1LL << 53))
        return static_cast<double>(coefficient_) / static_cast<double>(powers[scale_]);
    // The digits are converted in one step, because larger coefficients and powers would each be
    // rounded before the division.
    return to_text().toDouble();
}

QString decimal::to_text() const {
    if (null_)
        return {};
    // Room for 38 decimals, a zero before the point, the point and the sign.
    char digits[max_digits + 4];
    char* const end = digits + sizeof digits;
    char* at = end;
    int128 rest = coefficient_ < 0 ? -coefficient_ : coefficient_;
    auto low = static_cast<std::uint64_t>(rest);
    bool large = rest != static_cast<int128>(low);
    // Writes from the last digit to the first, at least to the place before the point: 5 at scale
    // 2 gives 5, 0, the point and 0, read as 0.05. The rest moves to 64 bits as soon as it fits,
    // where division is cheaper.
    for (int place = 0; large || low != 0 || place <= scale_; ++place) {
        if (place == scale_ && place != 0)
            *--at = '.';
        if (large) {
            *--at = static_cast<char>('0' + static_cast<int>(rest % 10));
            rest /= 10;
            low = static_cast<std::uint64_t>(rest);
            large = rest != static_cast<int128>(low);
        } else {
            *--at = static_cast<char>('0' + low % 10);
            low /= 10;
        }
    }
    if (coefficient_ < 0)
        *--at = '-';
    return QString::fromLatin1(at, end - at);
}

decimal decimal::operator-() const {
    decimal result = *this;
    result.coefficient_ = -coefficient_;
    return result;
}

decimal operator+(const decimal& a, const decimal& b) {
    if (a.null_ || b.null_)
        return decimal::null();
    // 1.5 + 0.25 is added as 150 + 25 at scale 2. The short way skips fit, so 1.50 + 0.50 stays
    // 2.00.
    const int scale = std::max(a.scale_, b.scale_);
    int128 x, y, sum;
    if (shift(a.coefficient_, scale - a.scale_, x) && shift(b.coefficient_, scale - b.scale_, y) &&
        !__builtin_add_overflow(x, y, &sum) && within(sum))
        return {sum, scale};
    return decimal::fit(wide{a.coefficient_} * power(scale - a.scale_) + wide{b.coefficient_} * power(scale - b.scale_),
                        scale, scale);
}

decimal operator-(const decimal& a, const decimal& b) {
    return a + -b;
}

decimal operator*(const decimal& a, const decimal& b) {
    if (a.null_ || b.null_)
        return decimal::null();
    // Scales add up under multiplication: 1.50 × 2.0 is 3000 at scale 3, and fit shortens it to
    // the 2 shown places, 3.00.
    const int scale = a.scale_ + b.scale_;
    const int shown = std::max(a.scale_, b.scale_);
    int128 product;
    if (!__builtin_mul_overflow(a.coefficient_, b.coefficient_, &product) && within(product))
        return decimal::fit(product, scale, shown);
    return decimal::fit(wide{a.coefficient_} * wide{b.coefficient_}, scale, shown);
}

decimal operator/(const decimal& a, const decimal& b) {
    if (a.null_ || b.null_)
        return decimal::null();
    if (b.coefficient_ == 0)
        throw script_error{script_error::division_by_zero, "除数为零"};
    const int shown = std::max(a.scale_, b.scale_);
    const int scale = std::max(shown, quotient_places);
    // Widens the dividend so that the quotient comes out at `scale`. For 1.2 / 0.05 that is 18 - 1
    // + 2 = 19 places: 12 × 10^19 / 5 is 24 × 10^18, or 24 at scale 18.
    const int places = scale - a.scale_ + b.scale_;
    int128 number;
    // The quotient may have passed 38 digits though it fits 128 bits, so it goes to fit as a wide
    // number.
    if (shift(a.coefficient_, places, number))
        return decimal::fit(wide{divide(number, b.coefficient_)}, scale, shown);
    return decimal::fit(divide(wide{a.coefficient_} * power(places), wide{b.coefficient_}), scale, shown);
}

decimal operator%(const decimal& a, const decimal& b) {
    if (a.null_ || b.null_)
        return decimal::null();
    if (b.coefficient_ == 0)
        throw script_error{script_error::division_by_zero, "除数为零"};
    const int scale = std::max(a.scale_, b.scale_);
    const wide x = wide{a.coefficient_} * power(scale - a.scale_);
    const wide y = wide{b.coefficient_} * power(scale - b.scale_);
    // The remainder of C++ takes the sign of the dividend: -7.5 % 2 is -75 % 20 = -15, or -1.5.
    return decimal::fit(wide{x % y}, scale, scale);
}

std::partial_ordering decimal::compare(const decimal& a, const decimal& b) {
    if (a.null_ || b.null_)
        return std::partial_ordering::unordered;
    // With equal scales the coefficients compare directly; otherwise 1.5 and 1.50 must first
    // become 150 and 150.
    if (a.scale_ == b.scale_)
        return a.coefficient_ <=> b.coefficient_;
    const int scale = std::max(a.scale_, b.scale_);
    int128 x, y;
    if (shift(a.coefficient_, scale - a.scale_, x) && shift(b.coefficient_, scale - b.scale_, y))
        return x <=> y;
    return (wide{a.coefficient_} * power(scale - a.scale_)).compare(wide{b.coefficient_} * power(scale - b.scale_)) <=>
           0;
}

decimal abs(const decimal& number) {
    // Null is not below 0, so it comes back as null.
    return number < 0 ? -number : number;
}

}  // namespace host
