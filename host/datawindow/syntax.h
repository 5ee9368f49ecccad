#pragma once

#include <QString>
#include <optional>

#include "host/datawindow/definition.h"

namespace host {

/// Reads the text of definitions, of changes to them and of expressions: words, `name=value` and clauses in brackets.
/// Spaces and line breaks may stand anywhere between them.
class syntax_reader {
public:
    explicit syntax_reader(QStringView text) : text_{text} {}

    /// True when only spaces are left.
    bool at_end();
    bool take(QChar character);
    /// Returns the next character that is no space, or null at the end.
    QChar peek();
    void skip() { ++at_; }
    bool at_quote() { return peek() == '\'' || peek() == '"'; }
    /// Reads a name: everything up to a space or one of `= ( ) ' " , ;`
    QString word();
    /// Reads a name in an expression: letters, digits, "_" and "#".
    QStringView identifier();
    /// Reads '…' or "…" with ~ before a quote or another ~, or a bare value up to the next space or one of `ends`. A
    /// value in brackets is returned with them. Nothing when a quote or bracket is not closed.
    std::optional<QString> value(QStringView ends = u")");
    /// Reads the attributes of a clause after its opening bracket, and the closing one.
    bool attributes(definition::clause& clause);

private:
    void skip_spaces();
    std::optional<QString> bracketed();

    QStringView text_;
    qsizetype at_ = 0;
};

/// Whether two words of a definition are the same: the letter case does not matter.
inline bool same(QStringView a, QStringView b) {
    return a.size() == b.size() && a.compare(b, Qt::CaseInsensitive) == 0;
}
/// Returns the text in double quotes, as `syntax_reader::value` reads it.
QString quoted(QStringView value);

}  // namespace host
