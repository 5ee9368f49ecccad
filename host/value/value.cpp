/*
 * Turns values of several types into one variant and reads them back as the type a caller wants.
 * The constructors store nothing for a null or invalid argument, so the empty state means null
 * whatever type it came from. The readers try the stored types in turn and hand texts to the
 * parsers of text.h. to_date and to_time fall back on to_datetime, which splits a text into day
 * and time.
 */
#include "host/value/value.h"

#include "host/value/text.h"

namespace host {

value::value(const decimal& number) {
    if (!number.is_null())
        data_ = number;
}

value::value(const QString& text) {
    // An empty text that is not null is kept as text.
    if (!text.isNull())
        data_ = text;
}

value::value(QDate date) {
    if (date.isValid())
        data_ = date;
}

value::value(QTime time) {
    if (time.isValid())
        data_ = time;
}

value::value(const QDateTime& moment) {
    if (moment.isValid())
        data_ = moment;
}

bool value::is_number() const {
    return std::holds_alternative<long long>(data_) || std::holds_alternative<double>(data_) ||
           std::holds_alternative<decimal>(data_);
}

decimal value::to_decimal() const {
    if (const auto* exact = std::get_if<decimal>(&data_))
        return *exact;
    if (const auto* whole = std::get_if<long long>(&data_))
        return *whole;
    if (const auto* real = std::get_if<double>(&data_))
        return decimal{*real};
    if (const auto* text = std::get_if<QString>(&data_))
        return number(*text);
    // Null, dates and times get here; null must not turn into a number.
    return is_null() ? decimal::null() : decimal{};
}

QString value::to_text() const {
    if (const auto* text = std::get_if<QString>(&data_))
        return *text;
    if (const auto* whole = std::get_if<long long>(&data_))
        return QString::number(*whole);
    if (const auto* exact = std::get_if<decimal>(&data_))
        return exact->to_text();
    // The fewest digits that read back as the same double, and no exponent: 1e21 is written out
    // with its zeros.
    if (const auto* real = std::get_if<double>(&data_))
        return QString::number(*real, 'f', QLocale::FloatingPointShortest);
    if (const auto* day = std::get_if<QDate>(&data_))
        return format(*day, u"yyyy-mm-dd");
    if (const auto* hour = std::get_if<QTime>(&data_))
        return format(*hour, u"hh:mm:ss");
    if (const auto* moment = std::get_if<QDateTime>(&data_))
        return format(*moment, u"yyyy-mm-dd hh:mm:ss");
    return {};
}

QDate value::to_date() const {
    if (const auto* day = std::get_if<QDate>(&data_))
        return *day;
    // Numbers, times and null give an invalid date.
    return to_datetime().date();
}

QTime value::to_time() const {
    if (const auto* hour = std::get_if<QTime>(&data_))
        return *hour;
    // Text with no space inside, such as "17:45", is a bare time; to_datetime would take it for a
    // day.
    if (const auto* text = std::get_if<QString>(&data_); text && !text->trimmed().contains(u' '))
        return time(*text);
    if (std::holds_alternative<QDate>(data_))
        return {0, 0};
    return to_datetime().time();
}

QDateTime value::to_datetime() const {
    if (const auto* moment = std::get_if<QDateTime>(&data_))
        return *moment;
    if (const auto* day = std::get_if<QDate>(&data_))
        return {*day, QTime{0, 0}};
    if (const auto* text = std::get_if<QString>(&data_)) {
        const QString trimmed = text->trimmed();
        const auto gap = trimmed.indexOf(u' ');
        const QDate day = date(gap < 0 ? trimmed : trimmed.first(gap));
        // "2024-01-05 17:45" has its gap at 10: the first 10 characters are the day, the rest the
        // time. A bad day makes the whole moment invalid, a bad time only midnight.
        if (day.isValid())
            return {day, gap < 0 ? QTime{0, 0} : time(trimmed.sliced(gap))};
    }
    return {};
}

}  // namespace host
