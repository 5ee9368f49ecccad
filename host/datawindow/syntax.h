#pragma once

#include <QString>
#include <optional>

#include "host/datawindow/definition.h"

namespace host {

/// Reads the text of definitions, of changes to them and of expressions: words, `name=value` and clauses in brackets.
/// Blanks and line breaks may stand anywhere between them.
class syntax_reader {
public:
    explicit syntax_reader(QStringView text) : text_{text} {}

    /// True when nothing but blanks is left.
    bool at_end();
    bool take(QChar character);
    /// The next character that is no blank, or null.
    QChar peek();
    void skip() { ++at_; }
    bool at_quote() { return peek() == '\'' || peek() == '"'; }
    /// A name: everything up to a blank or a sign with a meaning of its own.
    QString word();
    /// Letters, digits, "_" and "#" only, as in expressions.
    QStringView identifier();
    /// '…' or "…" with ~ before a quote or another ~, or a bare value up to the next blank or one of `ends`; a value in
    /// brackets is given whole. Nothing when a quote or bracket is not closed.
    std::optional<QString> value(QStringView ends = u")");
    /// The attributes of a clause whose opening bracket has been read, with the closing one.
    bool attributes(definition::clause& clause);

private:
    void skip_blanks();
    std::optional<QString> bracketed();

    QStringView text_;
    qsizetype at_ = 0;
};

/// Whether two words of a definition are the same: the letter case does not matter.
inline bool same(QStringView a, QStringView b) {
    return a.size() == b.size() && a.compare(b, Qt::CaseInsensitive) == 0;
}
/// In double quotes, so that it reads back as it is.
QString quoted(QStringView value);

}  // namespace host
