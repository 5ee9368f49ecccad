#pragma once

#include <QString>
#include <compare>
#include <cstdint>
#include <optional>

namespace host {

/// An exact decimal number, or null: money, points and every number variable of the scripts.
///
/// Sums, differences and products are exact; a result shows the larger scale of its operands and more places only where
/// it needs them (200 at 95 % is 190, 99.99 × 95 / 100 is 94.9905). A number holds 38 digits: more places than that are
/// rounded, a larger whole number is a script_error. Null makes arithmetic null, and every comparison with null is
/// false, `!=` too.
class decimal {
public:
    constexpr decimal() = default;  ///< 0
    constexpr decimal(int whole) : coefficient_{whole} {}
    constexpr decimal(long whole) : coefficient_{whole} {}
    constexpr decimal(long long whole) : coefficient_{whole} {}
    constexpr decimal(unsigned whole) : coefficient_{whole} {}
    constexpr decimal(unsigned long whole) : coefficient_{static_cast<__int128>(whole)} {}
    /// The shortest decimal that reads back as the same double.
    explicit decimal(double real);

    static constexpr decimal null() {
        decimal d;
        d.null_ = true;
        return d;
    }
    /// `coefficient` / 10^`scale`.
    static decimal scaled(long long coefficient, int scale);
    /// Strict: sign, digits, point, exponent; nothing else, and no group commas.
    static std::optional<decimal> parse(QStringView text);

    constexpr bool is_null() const { return null_; }
    int scale() const { return scale_; }
    /// The coefficient at the given scale, halves away from zero; empty when null or beyond 64 bits.
    std::optional<long long> coefficient(int scale) const;

    /// Halves away from zero, as everywhere in the system. With `places` below 0 it rounds to tens, hundreds …
    decimal round(int places) const;
    /// Toward zero, as layout code wants it.
    decimal truncate() const;
    /// The nearest whole number, halves away from zero; 0 for null.
    long long to_integer() const;
    double to_double() const;
    /// Digits and a point: no grouping, no locale. A null text for null.
    QString to_text() const;

    decimal operator-() const;
    friend decimal operator+(const decimal& a, const decimal& b);
    friend decimal operator-(const decimal& a, const decimal& b);
    friend decimal operator*(const decimal& a, const decimal& b);
    /// To at least ten places. Division by zero throws a script_error.
    friend decimal operator/(const decimal& a, const decimal& b);
    /// The remainder, with the sign of `a`.
    friend decimal operator%(const decimal& a, const decimal& b);
    decimal& operator+=(const decimal& b) { return *this = *this + b; }
    decimal& operator-=(const decimal& b) { return *this = *this - b; }
    decimal& operator*=(const decimal& b) { return *this = *this * b; }
    decimal& operator/=(const decimal& b) { return *this = *this / b; }

    friend bool operator==(const decimal& a, const decimal& b) { return std::is_eq(compare(a, b)); }
    friend bool operator!=(const decimal& a, const decimal& b) {
        const auto order = compare(a, b);
        return std::is_lt(order) || std::is_gt(order);
    }
    friend std::partial_ordering operator<=>(const decimal& a, const decimal& b) { return compare(a, b); }

private:
    constexpr decimal(__int128 coefficient, int scale)
        : coefficient_{coefficient}, scale_{static_cast<std::uint8_t>(scale)} {}
    static std::partial_ordering compare(const decimal& a, const decimal& b);
    template <class Wide>
    static decimal fit(Wide coefficient, int scale, int shown);

    __int128 coefficient_ = 0;
    std::uint8_t scale_ = 0;
    bool null_ = false;
};

decimal abs(const decimal& number);

}  // namespace host
