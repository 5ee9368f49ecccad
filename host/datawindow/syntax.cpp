/*
 * Cuts definition text into words, values and clauses with one cursor that moves forward through a
 * borrowed view. The reading functions skip leading spaces themselves. `attributes` is built on
 * `word`, `take` and `value`; `value` hands brackets to `bracketed`, which calls `value` back to
 * step over quoted parts. Failure shows as false or an empty optional, and the cursor is not put
 * back after it.
 */
#include "host/datawindow/syntax.h"

namespace host {

void syntax_reader::skip_spaces() {
    while (at_ < text_.size() && text_[at_].isSpace()) ++at_;
}

bool syntax_reader::at_end() {
    skip_spaces();
    return at_ == text_.size();
}

// Moves past the character when it matches; otherwise just the spaces are used up, so a caller can
// try one alternative after another.
bool syntax_reader::take(QChar character) {
    skip_spaces();
    if (at_ == text_.size() || text_[at_] != character)
        return false;
    ++at_;
    return true;
}

QChar syntax_reader::peek() {
    return at_end() ? QChar{} : text_[at_];
}

QStringView syntax_reader::identifier() {
    skip_spaces();
    const auto start = at_;
    while (at_ < text_.size() && (text_[at_].isLetterOrNumber() || text_[at_] == '_' || text_[at_] == '#')) ++at_;
    // A view into the text given to the constructor, so that text must outlive it. It is empty
    // when the next character cannot be part of a name.
    return text_.sliced(start, at_ - start);
}

QString syntax_reader::word() {
    skip_spaces();
    const auto start = at_;
    while (at_ < text_.size() && !text_[at_].isSpace() && !QStringView{u"=()'\",;"}.contains(text_[at_])) ++at_;
    return text_.sliced(start, at_ - start).toString();
}

std::optional<QString> syntax_reader::value(QStringView ends) {
    skip_spaces();
    // At the end of the text this empty string is the result; an empty optional is kept for
    // unclosed quotes and brackets.
    QString result = "";
    if (at_ == text_.size())
        return result;
    const auto quote = text_[at_];
    if (quote == '(')
        return bracketed();
    if (quote != '\'' && quote != '"') {
        for (int depth = 0; at_ < text_.size() && !text_[at_].isSpace(); ++at_) {
            // An end character counts outside brackets only: of `f(1))` the value is `f(1)`, and
            // the last bracket is left for the caller. A space ends the value even inside them.
            if (depth == 0 && ends.contains(text_[at_]))
                break;
            depth += text_[at_] == '(' ? 1 : text_[at_] == ')' ? -1 : 0;
            result += text_[at_];
        }
        return result;
    }
    for (++at_; at_ < text_.size(); ++at_) {
        auto character = text_[at_];
        if (character == quote) {
            ++at_;
            return result;
        }
        if (character == '~' && at_ + 1 < text_.size()) {
            switch (const auto next = text_[at_ + 1]; next.unicode()) {
                case '~':
                case '\'':
                case '"':
                    character = next;
                    ++at_;
                    break;
                case 't':
                    character = '\t';
                    ++at_;
                    break;
                case 'n':
                    character = '\n';
                    ++at_;
                    break;
                case 'r':
                    character = '\r';
                    ++at_;
                    break;
                // Before another character the ~ is ordinary text: `~x` gives both characters.
                default:
                    break;
            }
        }
        result += character;
    }
    return {};
}

std::optional<QString> syntax_reader::bracketed() {
    const auto start = at_;
    int depth = 0;
    while (at_ < text_.size()) {
        const auto character = text_[at_];
        if (character == '\'' || character == '"') {
            // Steps over the quoted part, so that brackets inside it do not change the depth. The
            // slice returned below keeps quotes and ~ as written.
            if (!value())
                return {};
            continue;
        }
        ++at_;
        if (character == '(')
            ++depth;
        else if (character == ')' && --depth == 0)
            return text_.sliced(start, at_ - start).toString();
    }
    return {};
}

bool syntax_reader::attributes(definition::clause& clause) {
    while (!take(')')) {
        // At the end of the text the word is empty, which ends the loop for a clause that is not
        // closed.
        const auto name = word();
        if (name.isEmpty() || !take('='))
            return false;
        const auto given = value();
        if (!given)
            return false;
        // The first of several attributes with one name wins; later ones are read and dropped.
        if (!clause.find(name))
            clause.attributes.emplace_back(name, *given);
        take(',');
    }
    return true;
}

QString quoted(QStringView value) {
    QString result = "\"";
    for (const auto character : value) {
        // For example, a"b becomes "a~"b". Single quotes and line breaks need no ~, since `value`
        // takes them as they are between double quotes.
        if (character == '~' || character == '"')
            result += '~';
        result += character;
    }
    return result += '"';
}

}  // namespace host
