/*
 * Works on a SELECT without parsing it in full: outline masks whatever is quoted or bracketed, the
 * clauses are searched in the masked text, and the positions found there cut the original. This
 * holds only while outline puts exactly one character in place of another.
 */
#include "zu_base/seek_query/select_text.h"

#include <QRegularExpression>

/// Replaces everything in quotes and brackets by #: only the clauses of the outermost SELECT are left, at their old
/// places.
static QString outline(QString text) {
    int depth = 0;
    QChar quote;
    for (QChar& character : text) {
        const QChar read = character;
        // The closing bracket is masked as well, as depth falls only afterwards: "max(a, b) x"
        // becomes "max###### x".
        if (depth > 0 || !quote.isNull() || QStringView{u"('\"`"}.contains(read))
            character = '#';
        // Brackets within quotes are not counted. A doubled quote closes the text and opens it
        // again at once.
        if (!quote.isNull())
            quote = read == quote ? QChar{} : quote;
        else if (read == '\'' || read == '"' || read == '`')
            quote = read;
        else if (read == '(' || read == ')')
            depth += read == '(' ? 1 : -1;
    }
    return text;
}

static QRegularExpression words(const QString& pattern) {
    return QRegularExpression{
        pattern, QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption};
}

QString source_of(const host::definition& list, const QString& column) {
    const int number = list.column_number(column);
    const auto* select = list.table.find(u"select");
    const auto clauses = outline(select ? *select : "");
    const auto parts = words("^\\s*select\\s+(?:distinct\\s+)?(.+?)\\sfrom\\s").match(clauses);
    const auto items = parts.captured(1).split(',');
    if (number < 1 || number > items.size() || !parts.hasMatch())
        return column;
    // Adds up the items before this one, their commas and the one that follows them. For column 2
    // of "select a, max(b) c from t" that is 7 + 1 + 1 = 9.
    const auto place = parts.capturedStart(1) + items.first(number - 1).join(',').size() + (number > 1 ? 1 : 0);
    const auto name = QRegularExpression::escape(list.columns[number - 1].field());
    return select->sliced(place, items[number - 1].size())
        .trimmed()
        .remove(words("(?<=[\\w)'\"`])\\s+(as\\s+)?`?" + name + "`?$"));
}

QString with_condition(const QString& select, const QString& condition) {
    const auto clauses = outline(select);
    // A condition put at the end of a union would apply to its last SELECT only, so a union gets
    // null.
    if (!words("^\\s*select\\s").match(clauses).hasMatch() || words("\\sunion\\s").match(clauses).hasMatch())
        return {};
    const auto place = [&](const char* clause) {
        const auto found = words(clause).match(clauses);
        return found.hasMatch() ? found.capturedStart() : clauses.size();
    };
    // Without a WHERE both positions are the same and nothing is carried over.
    const auto end = place("\\s(group\\s+by|having|order\\s+by|limit)\\s"), where = std::min(end, place("\\swhere\\b"));
    QString before;
    if (where < end) {
        // Six characters are the white space and the word "where".
        before = select.sliced(where, end - where).sliced(6).trimmed();
        // Brackets keep an old "or" together: "a=1 or b=2" with c=3 gives "(a=1 or b=2) and
        // (c=3)". The mask hides an "or" that is already in brackets or quotes.
        const bool apart = words("\\b(or|xor)\\b").match(outline(before)).hasMatch();
        before = (apart ? '(' + before + ')' : before) + " and ";
    }
    return select.first(where) + " WHERE " + before + '(' + condition + ')' + select.sliced(end);
}
