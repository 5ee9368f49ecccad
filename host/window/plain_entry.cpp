/*
 * Rewrites the text of a box in place at each check, then accepts or refuses it by the pattern.
 */
#include "host/window/plain_entry.h"

#include "host/value/text.h"

namespace host {

QValidator::State plain_entry::validate(QString& text, int&) const {
    text = plain_characters(parent()->property(capitals).toBool() ? text.toUpper() : text);
    return pattern_.pattern().isEmpty() || pattern_.match(text).hasMatch() ? Acceptable : Invalid;
}

}  // namespace host
