#pragma once

#include <QDate>
#include <QStringList>

namespace host {

/// What has been typed into a box that shows a date: digits alone, or with any separator between year, month and day.
/// It begins in the part that was selected; when more parts are typed than follow there, they are a whole date. 05-12
/// is a month and a day wherever it begins.
class typed_date {
public:
    static constexpr int parts = 3;

    /// Whether the character belongs to a date.
    static bool takes(QChar character);

    bool empty() const { return characters_.isEmpty(); }
    /// The part where the typing begins, or where the last typing has ended: 0 year, 1 month, 2 day.
    int part() const { return begun_; }
    void begin(int part) { begun_ = part; }
    void add(QChar character) { characters_ += character; }
    void take_back() { characters_.chop(1); }
    void drop() { characters_.clear(); }
    /// Ends this typing.
    void end();

    /// The last character was a digit, so that its part may go on.
    bool in_part() const { return !empty() && characters_.back().isDigit(); }
    bool has_all_parts() const { return typed_parts().size() == parts; }
    bool is_whole() const { return has_all_parts() && typed_parts().back().size() == widths[parts - 1]; }
    /// The date that was typed. Missing parts are those of `before`, whose day becomes the last one of a shorter month.
    /// Invalid when there is no such day, or a part is missing and there was no date before.
    QDate date(QDate before) const;

    /// How a date looks with the typed parts in it, and what is selected there: the next digit replaces that.
    struct look {
        QString text;
        int from, length;
    };
    look shown_in(const QString& date) const;

private:
    static constexpr int widths[] = {4, 2, 2}, highest[] = {9999, 12, 31};

    /// Without separators, each part takes as many digits as it can.
    QStringList typed_from(int part) const;
    /// The part that the first digits belong to: the year when there are too many for the parts from `begun_` on.
    int first() const;
    QStringList typed_parts() const { return typed_from(first()); }

    QString characters_;
    int begun_ = 0;
};

}  // namespace host
