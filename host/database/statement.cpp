/*
 * Turns an SQL text with `?` places into what is sent to the server. `statement::read` first
 * decides whether the text writes, then walks once through the brackets, commas, names, quoted
 * parts and comments that `parts` finds, copying what lies between them. A `destination` sees
 * these tokens in the same order, so at a `?` it knows the column that a text goes to and can cut
 * it. It also slips required columns into a plain INSERT.
 */
#include "host/database/statement.h"

#include <QRegularExpression>

#include "host/value/text.h"

namespace host {

static QRegularExpression pattern(const char* text) {
    return QRegularExpression{
        text, QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption};
}

/// A text as the server reads it while backslashes have their meaning: the session's `sql_mode` sees to that.
static QByteArray quoted(const QString& text) {
    return "'" + text.toUtf8().replace('\\', "\\\\").replace('\'', "\\'").replace('\0', "\\0") + "'";
}

// None for a number with decimal places; `read` then writes its digits into the text.
static std::optional<long long> whole(const value& number) {
    const decimal exact = number.to_decimal();
    return exact.scale() == 0 ? exact.coefficient(0) : std::nullopt;
}

namespace {

/// Follows a statement that writes, and knows the column at the place that it has come to.
class destination {
public:
    destination(const QString& sql, const text_widths& widths, const required_columns& required)
        : widths_{widths}, required_{required} {
        static const auto written =
            pattern(R"(^\s*(?:INSERT\s+INTO|UPDATE)\s+([\w.`]+)\s*(?:\(([^()]*)\)\s*VALUES\b)?)");
        const auto found = written.match(sql);
        table_ = found.captured(1).remove('`').toLower() + '.';
        for (const QString& column : found.captured(2).remove('`').toLower().split(',', Qt::SkipEmptyParts))
            inserted_ += column.trimmed();
        // Without a list of columns nothing can be added, since the places of the values are
        // unknown.
        for (auto column = required.cbegin(); !inserted_.isEmpty() && column != required.cend(); ++column)
            if (!inserted_.contains(column.key())) {
                added_ += ",`" + column.key().toUtf8() + '`';
                added_values_ += ',' + *column;
            }
    }

    /// Returns what is sent in the place of a bracket, a comma, DEFAULT, or a name with an equals sign.
    QByteArray pass(QStringView part) {
        // The outermost bracket starts again at column 0, and only commas directly inside it
        // count: in `(1, IFNULL(?, 0), ?)` the last place is column 2. The first outermost closing
        // bracket ends the names and gets `added_`; the exchange leaves the values there for the
        // end of each row that follows. DEFAULT for a required column becomes that column's value.
        if (part == u'(')
            place_ = depth_++ == 0 ? 0 : place_;
        else if (part == u')' && --depth_ == 0)
            return std::exchange(added_, added_values_) + ')';  // the names of the columns come before the rows
        else if (part == u',')
            place_ += depth_ == 1;
        else if (part.endsWith(u'='))
            assigned_ = part.chopped(1).trimmed().toString().remove('`').toLower();
        else if (part.compare(u"DEFAULT", Qt::CaseInsensitive) == 0)
            return required_.value(inserted_.value(place_), part.toUtf8());
        return part.toUtf8();
    }
    QString fit(const QString& text) const {
        // Inside brackets without a list of columns, as in `SET name = CONCAT(?, ?)`, the name
        // last assigned still counts.
        const auto width = widths_.constFind(table_ + (depth_ > 0 ? inserted_.value(place_, assigned_) : assigned_));
        return width == widths_.cend() ? text : cut(text, *width);
    }

private:
    const text_widths& widths_;
    // A copy, because `read` passes a temporary that is gone after the constructor.
    const required_columns required_;
    QString table_, assigned_;
    QStringList inserted_;
    QByteArray added_, added_values_;
    int depth_ = 0, place_ = 0;
};

}  // namespace

std::optional<statement> statement::read(const QString& sql, values arguments, const table_rules& tables,
                                         bool complete) {
    // A ? in a text, a name or a comment stands for no value.
    static const auto parts = pattern(
        R"([\w.`]++\s*+=|'(?:[^'\\]|\\.)*+'?|"(?:[^"\\]|\\.)*+"?|`[^`]*+`?|/\*.*?(?:\*/|$)|#[^\n]*+|--(?=\s|$)[^\n]*+|\bDEFAULT\b|[?(),])");
    // A SELECT that locks rows fails this match and so counts as writing.
    static const auto reads = pattern(R"(^[\s(]*(?:SELECT|SHOW|WITH|SET)\b(?!.*\b(?:FOR\s+UPDATE|SHARE\s+MODE)\b))");
    // The name is kept as written, backticks included, since `table_rules::required` is looked up
    // by it.
    static const auto inserts = pattern(R"(^\s*INSERT\s+INTO\s+([^\s(]++)(?!.*\b(?:SELECT|DUPLICATE|RETURNING)\b))");

    statement result;
    result.writes = !reads.match(sql).hasMatch();
    complete |= result.writes;
    result.inserts_into = inserts.match(sql).captured(1).toUtf8();
    destination to{sql, tables.widths, tables.required.value(result.inserts_into)};
    std::size_t next = 0;
    qsizetype copied = 0;
    for (auto found = parts.globalMatch(sql); found.hasNext();) {
        const auto part = found.next();
        result.text += QStringView{sql}.sliced(copied, part.capturedStart() - copied).toUtf8();
        copied = part.capturedEnd();
        if (part.capturedView() != u'?') {
            result.text += to.pass(part.capturedView());
            continue;
        }
        if (next == arguments.size())
            return {};
        const value& argument = arguments[next++];
        if (argument.is_null()) {
            result.text += "NULL";
        } else if (argument.is_number()) {
            const auto number = complete ? std::nullopt : whole(argument);
            const QByteArray digits = argument.to_decimal().to_text().toLatin1();
            // Brackets keep a minus sign apart from an operator before it: `a-?` with -5 becomes
            // `a-(-5)`.
            result.text += number ? "?" : digits.startsWith('-') ? "(" + digits + ")" : digits;
            if (number)
                result.arguments.emplace_back(*number);
        } else if (complete) {
            result.text += quoted(to.fit(argument.to_text()));
        } else {
            result.text += '?';
            result.arguments.emplace_back(argument.to_text().toUtf8());
        }
    }
    // Values left over are refused just like missing ones.
    if (next != arguments.size())
        return {};
    result.text += QStringView{sql}.sliced(copied).toUtf8();
    return result;
}

}  // namespace host
