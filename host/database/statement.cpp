#include "host/database/statement.h"

#include <QRegularExpression>

namespace host {

static QRegularExpression pattern(const char* text) {
    return QRegularExpression{
        text, QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption};
}

std::optional<statement> statement::read(const QString& sql, values arguments) {
    // A ? in a text, a name or a comment stands for no value.
    static const auto parts =
        pattern(R"('(?:[^'\\]|\\.)*+'?|"(?:[^"\\]|\\.)*+"?|`[^`]*+`?|/\*.*?(?:\*/|$)|#[^\n]*+|--(?=\s|$)[^\n]*+|\?)");
    static const auto reads = pattern(R"(^[\s(]*(?:SELECT|SHOW|WITH|SET)\b(?!.*\b(?:FOR\s+UPDATE|SHARE\s+MODE)\b))");
    static const auto inserts = pattern(R"(^\s*INSERT\s+INTO\s+([^\s(]++)(?!.*\b(?:SELECT|DUPLICATE|RETURNING)\b))");

    statement result;
    std::size_t next = 0;
    qsizetype copied = 0;
    for (auto found = parts.globalMatch(sql); found.hasNext();) {
        const auto part = found.next();
        if (part.capturedView() != u'?')
            continue;
        if (next == arguments.size())
            return {};
        const value& argument = arguments[next++];
        result.text += QStringView{sql}.sliced(copied, part.capturedStart() - copied).toUtf8();
        copied = part.capturedEnd();
        if (argument.is_null()) {
            result.text += "NULL";
        } else if (argument.is_number()) {
            const QByteArray digits = argument.to_decimal().to_text().toLatin1();
            result.text += digits.startsWith('-') ? "(" + digits + ")" : digits;
        } else {
            result.text += '?';
            result.texts.push_back(argument.to_text().toUtf8());
        }
    }
    if (next != arguments.size())
        return {};
    result.text += QStringView{sql}.sliced(copied).toUtf8();
    result.writes = !reads.match(sql).hasMatch();
    result.inserts_into = inserts.match(sql).captured(1).toUtf8();
    return result;
}

}  // namespace host
