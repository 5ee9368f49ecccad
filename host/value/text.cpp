/*
 * Reads numbers, dates and times that people type, formats values by patterns, cuts texts and
 * supplies the current time. Typed numbers pass from trimming through ungrouped to decimal::parse;
 * dates and times first go through plain_characters, so full-width digits and signs work too.
 * format sends a value to format_number or format_moment by its type. now asks a clock that
 * set_clock can replace for the whole program.
 */
#include "host/value/text.h"

#include <QRegularExpression>

namespace host {
namespace {

std::function<QDateTime()>& the_clock() {
    static std::function<QDateTime()> clock = [] { return QDateTime::currentDateTime(); };
    return clock;
}

// Pads but never cuts: 12 at width 1 stays 12.
QString padded(int number, int width) {
    return QString::number(number).rightJustified(width, u'0');
}

// Works through runs of the same letter, in either case; other characters are copied. An m means
// minutes when the last pattern letter before it was h, and the month otherwise, so yyyy-mm-dd
// hh:mm holds both.
QString format_moment(QDate date, QTime time, QStringView pattern) {
    QString result;
    bool after_hours = false;
    for (qsizetype at = 0; at < pattern.size();) {
        const QChar letter = pattern[at].toLower();
        qsizetype end = at + 1;
        while (end < pattern.size() && pattern[end].toLower() == letter) ++end;
        const int width = static_cast<int>(end - at);
        switch (letter.unicode()) {
            case 'y':
                result += width > 2 ? padded(date.year(), 4) : padded(date.year() % 100, 2);
                break;
            case 'm':
                result += padded(after_hours ? time.minute() : date.month(), width);
                break;
            case 'd':
                result += padded(date.day(), width);
                break;
            case 'h':
                result += padded(time.hour(), width);
                break;
            case 's':
                result += padded(time.second(), width);
                break;
            case 'f':
                result += padded(time.msec() / 10, 2);
                break;
            default:
                result += pattern.sliced(at, width);
        }
        // Separators leave the state alone, so the colon in hh:mm does not turn the minutes into a
        // month.
        if (QStringView{u"ymdhsf"}.contains(letter))
            after_hours = letter == u'h';
        at = end;
    }
    return result;
}

// The first run of #, 0, point and comma is the mask; the text around it is copied. 1234.5 with
// #,##0.00 splits into 1234 and 5, which become 1,234 and 50, joined as 1,234.50.
QString format_number(const decimal& number, QStringView pattern) {
    const auto is_part = [](QChar c) { return c == u'#' || c == u'0' || c == u'.' || c == u','; };
    const auto first = std::find_if(pattern.begin(), pattern.end(), is_part);
    const auto last = std::find_if_not(first, pattern.end(), is_part);
    const QStringView mask{first, last};
    if (mask.isEmpty())
        return pattern.toString();

    const auto point = mask.indexOf(u'.');
    const QStringView whole_mask = point < 0 ? mask : mask.first(point);
    const QStringView places = point < 0 ? QStringView{} : mask.sliced(point + 1);
    // Decimals up to the last 0 of the mask are always shown, those behind it only when they are
    // not trailing zeros. Without a 0 lastIndexOf gives -1, hence none.
    const auto least_places = places.lastIndexOf(u'0') + 1;

    // The percent sign only multiplies here; it reaches the result with the copied text.
    const decimal shown = (pattern.contains(u'%') ? number * 100 : number).round(static_cast<int>(places.size()));
    const QString digits = abs(shown).to_text();
    const auto split = digits.indexOf(u'.');
    QString whole = split < 0 ? digits : digits.first(split);
    QString fraction = split < 0 ? QString{} : digits.sliced(split + 1);

    whole = whole.rightJustified(whole_mask.count(u'0'), u'0');
    if (whole_mask.contains(u','))
        for (auto at = whole.size() - 3; at > 0; at -= 3) whole.insert(at, u',');
    while (fraction.size() > least_places && fraction.endsWith(u'0')) fraction.chop(1);
    fraction = fraction.leftJustified(least_places, u'0');

    QString result{pattern.begin(), first - pattern.begin()};
    // Tested after rounding, so -0.001 with 0.00 shows no minus. The minus goes before the copied
    // text.
    if (shown < 0)
        result.prepend(u'-');
    result += whole;
    if (!fraction.isEmpty())
        result.append(u'.').append(fraction);
    return result.append(QStringView{last, pattern.end()});
}

}  // namespace

std::optional<decimal> typed_number(QStringView text) {
    // Exponents are refused here, though decimal::parse takes them.
    return text.contains(u'e', Qt::CaseInsensitive) ? std::nullopt : decimal::parse(ungrouped(text.trimmed()));
}

decimal number(QStringView text) {
    return typed_number(text).value_or(0);
}

QString ungrouped(QStringView text) {
    // Commas go only when they group by threes: 1,234.5 becomes 1234.5, while 12,34 keeps its
    // comma and then fails as a number.
    static const QRegularExpression grouped{R"(^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$)"};
    QString digits = text.toString();
    if (digits.contains(u',') && grouped.match(digits).hasMatch())
        digits.remove(u',');
    return digits;
}

bool begins_group(QStringView text) {
    // Matches a group still being typed, such as 1, or 1,23; the finished 1,234 does not match.
    static const QRegularExpression beginning{R"(^-?[1-9]\d{0,2}(,\d{3})*,\d{0,2}$)"};
    return beginning.match(text.toString()).hasMatch();
}

QString plain_characters(QString text) {
    for (QChar& c : text)
        if (c.unicode() >= 0xff01 && c.unicode() <= 0xff5e)
            c = QChar{c.unicode() - 0xff01 + '!'};
        else if (c == u'。')
            c = u'.';
    return text;
}

// Also removes control and invisible format characters at both ends, such as a zero-width space.
// Those inside the text stay.
QString trimmed(QStringView text) {
    const auto is_blank = [](QChar c) {
        return c.isSpace() || c.category() == QChar::Other_Control || c.category() == QChar::Other_Format;
    };
    while (!text.isEmpty() && is_blank(text.front())) text = text.sliced(1);
    while (!text.isEmpty() && is_blank(text.back())) text.chop(1);
    return text.toString();
}

QString unspaced_number(const QString& text) {
    static const QRegularExpression number{u"^[0-9]+$"_s};
    const QString digits =
        QString{text}.removeIf([](QChar c) { return c.isSpace() || c.category() == QChar::Other_Format; });
    // 12 345 becomes 12345, but a text with anything besides digits comes back with its spaces.
    return number.match(digits).hasMatch() ? digits : text;
}

bool is_number(QStringView text) {
    // Stricter than typed_number about blanks and commas, which fail here, yet 1e3 passes.
    return decimal::parse(text).has_value();
}

QString format(const value& v, QStringView pattern) {
    if (v.is_null() || v.is_text() || pattern.isEmpty() || pattern.compare(u"[general]", Qt::CaseInsensitive) == 0)
        return v.to_text();
    if (v.is_number())
        return format_number(v.to_decimal(), pattern);
    return format_moment(v.to_date(), v.to_time(), pattern);
}

QDate date(QStringView text) {
    // Each alternative numbers its groups alike, with month 3 and day 4. \2 demands the same
    // separator twice, so 2024-3/5 fails; 20240305 needs two digits each.
    static const QRegularExpression form{
        uR"(^\s*(\d{4})(?|([-/.])(\d{1,2})\2(\d{1,2})|(年)(\d{1,2})月(\d{1,2})日?|()(\d\d)(\d\d))\s*$)"_s};
    const auto match = form.match(plain_characters(text.toString()));
    // Without a match all three are 0, which makes an invalid date, as does February 30.
    return {match.capturedView(1).toInt(), match.capturedView(3).toInt(), match.capturedView(4).toInt()};
}

/// Invalid for a bad text.
static QTime strict_time(QStringView text) {
    static const QRegularExpression form{
        R"(^\s*(?|(\d{1,2}):(\d{1,2})(?::(\d{1,2})(?:\.(\d{1,6}))?)?|(\d\d)(\d\d)(\d\d)?)\s*$)"};
    const auto match = form.match(plain_characters(text.toString()));
    // The fraction is filled or cut to three digits to give milliseconds: .5 is 500, .123456 is
    // 123.
    const QTime result{match.capturedView(1).toInt(), match.capturedView(2).toInt(), match.capturedView(3).toInt(),
                       match.captured(4).leftJustified(3, u'0', true).toInt()};
    // Empty groups would read as 0:00, a valid time, so the match itself must be tested.
    return match.hasMatch() ? result : QTime{};
}

QTime time(QStringView text) {
    const auto result = strict_time(text);
    // A bad text becomes midnight; is_time tells the two apart.
    return result.isValid() ? result : QTime{0, 0};
}

bool is_time(QStringView text) {
    return strict_time(text).isValid();
}

QString mid(const QString& text, int start, int length) {
    // Positions count from 1: start 2 and length 2 of abcd give bc. A length of -1 runs to the
    // end, and a null text stays null.
    if (text.isNull() || (start <= 1 && length < 0))
        return text;
    if (start < 1 || start > text.size() || length == 0)
        return "";
    return text.mid(start - 1, length);
}

QString cut(const QString& text, int limit) {
    // Characters outside the basic plane take two units and count as one, as they do in the database.
    qsizetype end = 0;
    for (; limit > 0 && end < text.size(); --limit) end += text[end].isHighSurrogate() && end + 1 < text.size() ? 2 : 1;
    return end >= text.size() ? text : text.left(end);
}

QDateTime now() {
    return the_clock()();
}

void set_clock(std::function<QDateTime()> clock) {
    // An empty function brings back the system clock, since calling it in now would throw.
    the_clock() = clock ? std::move(clock) : [] { return QDateTime::currentDateTime(); };
}

}  // namespace host
