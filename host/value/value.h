#pragma once

#include <QDate>
#include <QDateTime>
#include <QString>
#include <QTime>
#include <concepts>
#include <span>
#include <variant>

#include "host/value/decimal.h"

namespace host {

using Qt::StringLiterals::operator""_s;

/// One value of any type the database and data windows know, or null. A null QString and a null decimal become null.
class value {
public:
    value() = default;
    value(std::nullptr_t) {}
    /// Not for what only converts to bool, such as a pointer: u"…" would become 1.
    template <std::same_as<bool> Flag>
    value(Flag flag) : data_{static_cast<long long>(flag)} {}
    value(int whole) : data_{static_cast<long long>(whole)} {}
    value(long whole) : data_{static_cast<long long>(whole)} {}
    value(long long whole) : data_{whole} {}
    value(double real) : data_{real} {}
    value(const decimal& number);
    value(const QString& text);
    value(const char* text) : value{QString::fromUtf8(text)} {}
    value(QDate date);
    value(QTime time);
    value(const QDateTime& moment);

    bool is_null() const { return std::holds_alternative<std::monostate>(data_); }
    bool is_text() const { return std::holds_alternative<QString>(data_); }
    bool is_number() const;

    /// Text reads as `number()` does; null stays null.
    decimal to_decimal() const;
    /// The nearest whole number; 0 for null.
    long long to_integer() const { return to_decimal().to_integer(); }
    /// Default texts: plain digits, yyyy-mm-dd, hh:mm:ss; a null text for null.
    QString to_text() const;
    QDate to_date() const;
    QTime to_time() const;
    QDateTime to_datetime() const;

    const auto& data() const { return data_; }

    /// Same type and content; null equals null.
    friend bool operator==(const value& a, const value& b) { return a.data_ == b.data_; }

private:
    std::variant<std::monostate, long long, double, decimal, QString, QDate, QTime, QDateTime> data_;
};

using values = std::span<const value>;

}  // namespace host
