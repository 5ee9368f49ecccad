#include "host/window/plain_entry.h"

#include "host/value/text.h"

namespace host {

QValidator::State plain_entry::validate(QString& text, int&) const {
    text = plain_signs(text);
    return !fits_ || fits_(text) ? Acceptable : Invalid;
}

bool plain_entry::switches_off(const QLineEdit& box, Qt::InputMethodQuery query) {
    return query == Qt::ImEnabled &&
           (dynamic_cast<const plain_entry*>(box.validator()) || box.echoMode() != QLineEdit::Normal);
}

}  // namespace host
