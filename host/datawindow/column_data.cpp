/*
 * Keeps a column as 64-bit numbers or as places in one long string, and turns values into that
 * form and back. Text from the server goes through parse(), which reads the usual forms itself and
 * leaves other numbers to convert(); value objects go through convert() directly. from_number() is
 * the way back, and converted() goes both ways without storing anything. The lowest 64-bit number
 * is reserved for null, so a conversion must not produce it by accident.
 */
#include "host/datawindow/column_data.h"

#include <algorithm>
#include <bit>
#include <charconv>

#include "host/database/transaction.h"
#include "host/object/script_error.h"

namespace host {
namespace {

// Milliseconds in a day. A moment is its Julian day times this plus the milliseconds since
// midnight, so division and remainder take it apart again.
constexpr std::int64_t day = 86'400'000;

/// Reads plain digits with a point as a whole number at this scale, and rounds halves away from zero. False for any
/// other text.
bool parse_scaled(std::string_view text, int scale, std::int64_t& result) {
    const bool negative = text.starts_with('-');
    text.remove_prefix(negative);
    // 18 digits stay below the limit of 64 bits, so the sum below can't overflow. Longer texts are
    // left to the decimal conversion in parse().
    if (text.empty() || text.size() > 18)
        return false;
    std::int64_t number = 0;
    int places = -1;
    bool up = false;
    for (const char c : text) {
        if (c == '.' && places < 0) {
            places = 0;
            continue;
        }
        if (c < '0' || c > '9')
            return false;
        // Behind the last place that is kept, the first digit decides the rounding and the rest is
        // checked but ignored: "1.005" at scale 2 gives 100, then 101.
        if (places >= scale) {
            if (places++ == scale)
                up = c >= '5';
            continue;
        }
        number = number * 10 + (c - '0');
        places += places >= 0;
    }
    for (places = std::max(places, 0); places < scale; ++places)
        if (__builtin_mul_overflow(number, 10, &number))
            return false;
    // Rounding up happens only when no zeros had to be appended, so adding one can't overflow
    // here. The result can't be the lowest number either, which is null.
    number += up;
    result = negative ? -number : number;
    return true;
}

/// Reads so many digits at a place; -1 when something else is there.
int digits(std::string_view text, std::size_t at, std::size_t count) {
    if (at + count > text.size())
        return -1;
    int result = 0;
    for (const char c : text.substr(at, count)) {
        if (c < '0' || c > '9')
            return -1;
        result = result * 10 + (c - '0');
    }
    return result;
}

/// The bits of a real number, but never those of -0, which stand for null.
std::int64_t real_bits(double real) {
    // Adding 0.0 turns -0 into +0 and changes no other number. The sign bit alone would be
    // INT64_MIN.
    return std::bit_cast<std::int64_t>(real + 0.0);
}

std::int64_t parse_date(std::string_view text) {
    const QDate date{digits(text, 0, 4), digits(text, 5, 2), digits(text, 8, 2)};
    return date.isValid() ? date.toJulianDay() : column_data::null;
}

// Seconds may be missing: "12:30" gives -1 for them, which counts as 0, while missing hours or
// minutes make the time invalid and so null. At most three digits of the fraction count: ".25"
// adds 2 * 100 + 5 * 10 = 250 milliseconds.
std::int64_t parse_time(std::string_view text) {
    const int seconds = digits(text, 6, 2);
    QTime time{digits(text, 0, 2), digits(text, 3, 2), std::max(seconds, 0)};
    if (!time.isValid())
        return column_data::null;
    int milliseconds = 0;
    if (text.size() > 9)
        for (std::size_t i = 9, worth = 100; i < text.size() && worth > 0; ++i, worth /= 10)
            milliseconds += std::max(digits(text, i, 1), 0) * static_cast<int>(worth);
    return time.msecsSinceStartOfDay() + milliseconds;
}

}  // namespace

column_data::column_data(const definition::table_column& column) : kind_{column.kind()} {
    if (kind_ == kind::scaled)
        scale_ = column.size();
    if (kind_ == kind::text) {
        width_ = column.size();
        // Place 0 means null, so no text may begin there. This end mark takes the place, and the
        // text of a null record reads as empty.
        texts_.push_back(text_end);
    }
}

void column_data::append(std::string_view text) {
    if (kind_ == kind::text)
        places_.push_back(add_text(text));
    else
        numbers_.push_back(parse(text));
}

// A whole number can be stored as it is in a column of whole numbers alone. For the other kinds it
// takes the way through text: 5 at scale 2 has to become 500.
void column_data::append(const row_block& rows, int column) {
    for (int row = 0; row < rows.rows(); ++row)
        if (rows.is_null(column, row))
            append_null();
        else if (!rows.is_whole(column))
            append(rows.text(column, row));
        else if (kind_ == kind::whole)
            numbers_.push_back(rows.whole(column, row));
        else
            append(std::to_string(rows.whole(column, row)));
}

void column_data::append_null() {
    if (kind_ == kind::text)
        places_.push_back(0);
    else
        numbers_.push_back(null);
}

std::uint32_t column_data::add_text(std::string_view text) {
    if (texts_.size() + text.size() >= UINT32_MAX)
        throw script_error{script_error::overflow, u"A column holds too much text."_s};
    const auto place = static_cast<std::uint32_t>(texts_.size());
    texts_.append(text).push_back(text_end);
    return place;
}

std::int64_t column_data::parse(std::string_view text) const {
    switch (kind_) {
        case kind::whole:
        case kind::scaled: {
            std::int64_t number = 0;
            return parse_scaled(text, scale_, number) ? number : convert(QString::fromUtf8(text));
        }
        case kind::real: {
            double real = 0;
            std::from_chars(text.data(), text.data() + text.size(), real);
            return real_bits(real);
        }
        case kind::date:
            return parse_date(text);
        case kind::time:
            return parse_time(text);
        case kind::moment: {
            const auto date = parse_date(text);
            if (date == null)
                return null;
            // A date without a time, or with an unreadable one, means midnight; without a valid
            // date the whole moment is null.
            const auto time = text.size() > 11 ? parse_time(text.substr(11)) : 0;
            return date * day + (time == null ? 0 : time);
        }
        case kind::text:
            break;
    }
    return null;
}

std::int64_t column_data::convert(const value& v) const {
    if (v.is_null())
        return null;
    switch (kind_) {
        case kind::whole:
        case kind::scaled: {
            const auto number = v.to_decimal().coefficient(scale_);
            if (!number)
                throw script_error{script_error::overflow,
                                   u"The number %1 is too large for its column."_s.arg(v.to_text())};
            return *number;
        }
        case kind::real:
            return real_bits(v.to_decimal().to_double());
        case kind::date: {
            const auto date = v.to_date();
            return date.isValid() ? date.toJulianDay() : null;
        }
        case kind::time: {
            const auto time = v.to_time();
            return time.isValid() ? time.msecsSinceStartOfDay() : null;
        }
        case kind::moment: {
            const auto moment = v.to_datetime();
            return moment.isValid() ? moment.date().toJulianDay() * day + moment.time().msecsSinceStartOfDay() : null;
        }
        case kind::text:
            break;
    }
    return null;
}

// Overwriting a text appends the new one and redirects the place; the former one stays in texts_
// and counts towards its limit.
void column_data::set(std::size_t record, const value& v) {
    if (kind_ != kind::text)
        numbers_[record] = convert(v);
    else
        places_[record] = v.is_null() ? 0 : add_text(v.to_text().toStdString());
}

value column_data::get(std::size_t record) const {
    if (kind_ != kind::text)
        return from_number(numbers_[record]);
    if (is_null(record))
        return {};
    const auto length = texts_.find(text_end, places_[record]) - places_[record];
    return QString::fromUtf8(text(record), static_cast<qsizetype>(length));
}

bool column_data::holds(const decimal& number) const {
    if (kind_ == kind::real)
        return true;
    // The number must survive the way there and back: 1.255 doesn't at scale 2. For whole numbers
    // the cast to 32 bits finds those out of range, such as 3000000000.
    const auto held = number.coefficient(scale_);
    return held && decimal::scaled(*held, scale_) == number &&
           (kind_ == kind::scaled || *held == static_cast<std::int32_t>(*held));
}

value column_data::converted(const value& v) const {
    if (kind_ == kind::text)
        return v.is_null() ? value{} : value{v.to_text()};
    return from_number(convert(v));
}

value column_data::from_number(std::int64_t held) const {
    if (held == null)
        return {};
    switch (kind_) {
        case kind::whole:
            return static_cast<long long>(held);
        case kind::scaled:
            return decimal::scaled(held, scale_);
        case kind::real:
            return std::bit_cast<double>(held);
        case kind::date:
            return QDate::fromJulianDay(held);
        case kind::time:
            return QTime::fromMSecsSinceStartOfDay(static_cast<int>(held));
        case kind::moment:
            return QDateTime{QDate::fromJulianDay(held / day),
                             QTime::fromMSecsSinceStartOfDay(static_cast<int>(held % day))};
        case kind::text:
            break;
    }
    return {};
}

void column_data::shrink() {
    numbers_.shrink_to_fit();
    places_.shrink_to_fit();
    texts_.shrink_to_fit();
}

}  // namespace host
