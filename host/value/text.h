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

/// The number that is typed in a box, without outer spaces and group commas. Nothing when the text is no number, nor
/// for 1e3: nobody means 1,000 by it, and a scanned code may look like that.
std::optional<decimal> typed_number(QStringView text);
/// The same, but 0 when the text is no number.
decimal number(QStringView text);
/// Drops the commas between groups of three digits. Any other comma stays, and the text is no number: 1,5 that was
/// typed for 1.5 must not become 15.
QString ungrouped(QStringView text);
/// Whether only the last digits of a group are missing: "1,0" on the way to "1,005".
bool begins_group(QStringView text);
/// Replaces the full-width digits and characters of Chinese input methods by plain ones, and "。" by a point. For what
/// is typed as a number, a date or a code; no character is dropped, since the rest would be another number.
QString plain_characters(QString text);
/// Drops the spaces at both ends, also invisible characters: texts copied from other programs have them.
QString trimmed(QStringView text);
/// Drops the spaces and invisible characters between the digits of a number: phones and web pages have them in what is
/// copied there. Any other text stays as it is.
QString unspaced_number(const QString& text);
/// Whether the text is nothing but sign, digits, point and exponent.
bool is_number(QStringView text);

/// A value in a display format: yyyy mm dd hh ss ff with mm = minutes after hh; # 0 , . %; "[general]" or "" = default.
QString format(const value& v, QStringView pattern);

/// 2024-01-05, 2024/1/5, 2024.1.5, 2024年1月5日 or 20240105; an invalid date for an impossible day.
QDate date(QStringView text);
/// 17:45:30, 17:45 or the same without colons; 00:00:00 for a bad text.
QTime time(QStringView text);
bool is_time(QStringView text);

/// Characters count from 1; what lies past the end is left out. `length` below 0 = to the end.
QString mid(const QString& text, int start, int length = -1);

/// Texts of files, digests and byte limits are in code page 936. Characters that it lacks become "?".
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
