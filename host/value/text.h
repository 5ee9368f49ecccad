#pragma once

#include <QByteArray>
#include <QDate>
#include <QDateTime>
#include <QString>
#include <functional>
#include <optional>

#include "host/value/decimal.h"
#include "host/value/value.h"

namespace host {

/// What a box holds, as a number: outer blanks and group commas dropped. Nothing when it is none, nor for 1e3: nobody
/// means 1,000 by it, and a scanned code may look like that.
std::optional<decimal> typed_number(QStringView text);
/// The same, where anything that is no number is 0.
decimal number(QStringView text);
/// Without the commas between groups of three digits. Others stay, and make it no number: who strikes a comma for the
/// point must not get ten times as much.
QString ungrouped(QStringView text);
/// Whether it only lacks the last digits of a group: "1,0" on the way to "1,005".
bool begins_group(QStringView text);
/// Digits and signs of full width, as Chinese input methods give them, become plain ones, and "。" a point. To be used
/// on what is typed as a number, a date or a code; no character is dropped, since the rest would be another number.
QString plain_signs(QString text);
/// Without the blanks at both ends, also those that nobody sees: other programs copy them along.
QString trimmed(QStringView text);
/// A number without the blanks between its digits, with which phones copy theirs; any other text as it is.
QString joined(const QString& text);
/// Strict test: sign, digits, point, exponent.
bool is_number(QStringView text);

/// A value in a display format: yyyy mm dd hh ss ff with mm = minutes after hh; # 0 , . %; "[general]" or "" = default.
QString format(const value& v, QStringView pattern);

/// 2024-01-05, 2024/1/5, 2024.1.5, 2024年1月5日 or 20240105; an impossible day gives an invalid date.
QDate date(QStringView text);
/// 17:45:30, 17:45 or the same without colons; 00:00:00 for a bad text.
QTime time(QStringView text);
bool is_time(QStringView text);

/// Characters from 1; past the end is short. `length` below 0 = to the end.
QString mid(const QString& text, int start, int length = -1);

/// Texts of files, digests and byte limits are in code page 936. What it lacks becomes "?".
QByteArray to_code_page(QStringView text);
QString from_code_page(QByteArrayView bytes);
/// The longest beginning of at most `limit` characters, with no surrogate pair cut apart.
QString cut(const QString& text, int limit);
/// The longest beginning of whole characters that takes at most `limit` bytes in code page 936.
QString cut_bytes(const QString& text, int limit);

/// The clock of the program; tests replace it.
QDateTime now();
void set_clock(std::function<QDateTime()> clock);
inline QDate today() {
    return now().date();
}

}  // namespace host
