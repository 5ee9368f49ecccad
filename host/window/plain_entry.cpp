#include "host/window/plain_entry.h"

#include "host/value/text.h"

namespace host {

QValidator::State plain_entry::validate(QString& text, int&) const {
    text = plain_characters(text);
    return Acceptable;
}

}  // namespace host
