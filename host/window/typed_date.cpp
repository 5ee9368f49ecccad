/*
 * Keeps the typed characters as they are and works the parts out from them anew at each question:
 * typed_from() cuts them up, first() settles where they begin, and date() and shown_in() lay them
 * over an existing date. Taking back a character therefore needs no other bookkeeping.
 */
#include "host/window/typed_date.h"

#include <QRegularExpression>
#include <algorithm>

#include "host/value/text.h"

namespace host {

bool typed_date::takes(QChar character) {
    return QStringView{u"0123456789-/. ,、年月日"}.contains(character);
}

void typed_date::end() {
    // Must come before drop(), which clears the characters that this is worked out from.
    begun_ = first() + static_cast<int>(typed_parts().size()) - 1;
    drop();
}

int typed_date::first() const {
    static const QRegularExpression month_and_day{u"^(0?[1-9]|1[0-2])[^\\d年]+\\d\\d?\\D*$"_s};
    if (month_and_day.match(characters_).hasMatch())
        return 1;
    // Begun in the day, 20240512 gives more parts than fit there, so it is read from the year as
    // 2024, 05, 12.
    return begun_ + typed_from(begun_).size() > parts ? 0 : begun_;
}

QStringList typed_date::typed_from(int part) const {
    QStringList typed;
    bool open = false;
    for (const QChar character : characters_) {
        // The part that an open number belongs to. A digit that would take it past its width or
        // highest value begins the next part: 45 typed in the month is April 5th.
        const auto at = part + typed.size() - 1;
        if (!character.isDigit()) {
            open = false;
        } else if (open && at < parts && typed.back().size() < widths[at] &&
                   (typed.back() + character).toInt() <= highest[at]) {
            typed.back() += character;
        } else {
            typed += QString{character};
            open = true;
        }
    }
    return typed;
}

QDate typed_date::date(QDate before) const {
    const auto typed = typed_parts();
    const int first = this->first();
    const auto end = first + typed.size();
    // Typing that went back to the year must give a whole date, and missing parts need a valid
    // date to come from.
    if (end > parts || (end < parts && first != begun_) || (typed.size() < parts && !before.isValid()))
        return {};
    int date[] = {before.year(), before.month(), before.day()};
    for (qsizetype i = 0; i < typed.size(); ++i) date[first + i] = typed[i].toInt();
    // 99 is first 2099 and, while that year lies ahead, becomes 1999.
    if (first == 0 && typed[0].size() == 2) {
        date[0] += 2000;
        if (date[0] > today().year())
            date[0] -= 100;
    } else if (first == 0 && typed[0].size() != widths[0]) {
        return {};
    }
    // Only a day taken from before is cut down: month 2 over January 31st gives the end of
    // February, whereas a typed 31 stays and makes the date invalid.
    if (end < parts)
        date[2] = std::min(date[2], QDate{date[0], date[1], 1}.daysInMonth());
    return {date[0], date[1], date[2]};
}

typed_date::look typed_date::shown_in(const QString& date) const {
    const auto typed = typed_parts();
    auto shown = date.split(u'-');
    if (shown.size() != parts)
        shown = QStringList{u"    "_s, u"  "_s, u"  "_s};
    const int first = this->first();
    const auto last = std::min<qsizetype>(first + typed.size(), parts) - 1;
    for (qsizetype i = 0; i < typed.size(); ++i)
        if (first + i <= last)
            shown[first + i] = typed[i];
        else
            shown[last] += typed[i];
    const auto end = static_cast<int>(shown.first(last + 1).join(u'-').size());
    // 2024 typed over 2023-05-17 fills the year, so the month is selected, from 5 with length 2.
    // An unfinished part gets just the caret behind it.
    const bool next = last + 1 < parts && (!in_part() || typed.back().size() == widths[last]);
    return {shown.join(u'-'), next ? end + 1 : end, next ? static_cast<int>(shown[last + 1].size()) : 0};
}

}  // namespace host
