#pragma once

#include <QDate>
#include <QStringList>

namespace host {

/// What has been typed of a date, in a box that shows a whole one: digits alone, or with any character between year,
/// month and day. It begins in the part that was marked, and what is too much for that is a whole date.
class typed_date {
public:
    static constexpr int parts = 3;

    /// Whether the character belongs to a date.
    static bool takes(QChar character);

    bool empty() const { return characters_.isEmpty(); }
    /// Where it begins, or the last one has ended; from 0.
    int part() const { return first_; }
    void begin(int part) { first_ = part; }
    void add(QChar character);
    void take_back() { characters_.chop(1); }
    void drop();
    /// Nothing more is to come.
    void end();

    /// The last character was a digit, so that its part may go on.
    bool in_part() const { return !empty() && characters_.back().isDigit(); }
    bool has_all_parts() const { return typed_parts().size() == parts; }
    bool is_whole() const { return has_all_parts() && typed_parts().back().size() == widths[parts - 1]; }
    /// What was not typed is that of `before`, and the last days of a month follow its length. Invalid when there is no
    /// such day, or a part is missing and there was no date before.
    QDate date(QDate before) const;

    /// How it looks in the place of the same parts of a date, and what is marked there: the next digit replaces it.
    struct look {
        QString text;
        int from, length;
    };
    look shown_in(const QString& date) const;

private:
    static constexpr int widths[] = {4, 2, 2}, highest[] = {9999, 12, 31};

    /// Without a character between them each takes the digits it can use.
    QStringList typed_parts() const;

    QString characters_;  ///< digits, and "-" for each character between them
    int first_ = 0;
    bool restarted_ = false;  ///< it has begun in another part
};

}  // namespace host
