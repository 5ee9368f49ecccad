#include "host/window/line_box.h"

#include <QFocusEvent>

#include "host/object/object.h"
#include "host/window/control.h"
#include "host/window/focus.h"
#include "host/window/pasting.h"
#include "host/window/plain_entry.h"

namespace host {

line_box::line_box() {
    connect(this, &QLineEdit::cursorPositionChanged, this, &line_box::clean_around);
    connect(this, &QLineEdit::selectionChanged, this, &line_box::clean_around);
}

/// Where the screen's scale is a fraction, caret and selection reach one dot beyond the box.
void line_box::clean_around() {
    if (parentWidget())
        parentWidget()->update(geometry().adjusted(-1, -1, 1, 1));
}

QVariant line_box::inputMethodQuery(Qt::InputMethodQuery query) const {
    return plain_entry::switches_off(*this, query) ? false : QLineEdit::inputMethodQuery(query);
}

bool line_box::event(QEvent* event) {
    if (const auto* locked = control_of(this); event->type() == QEvent::MouseButtonPress && !isEnabled() && locked)
        dispatch([locked] { focus::take_away(locked->holder()); });
    return paste_line(*this, *event) || QLineEdit::event(event);
}

void line_box::focusInEvent(QFocusEvent* event) {
    clicked_into_ = event->reason() == Qt::MouseFocusReason;
    QLineEdit::focusInEvent(event);
    if (echoMode() == Password && event->reason() != Qt::ActiveWindowFocusReason)
        selectAll();
}

void line_box::focusOutEvent(QFocusEvent* event) {
    QLineEdit::focusOutEvent(event);
    clean_around();
}

void line_box::mousePressEvent(QMouseEvent* event) {
    if (std::exchange(clicked_into_, false) && hasSelectedText())
        return;
    QLineEdit::mousePressEvent(event);
}

void line_box::mouseReleaseEvent(QMouseEvent* event) {
    QLineEdit::mouseReleaseEvent(event);
    if (echoMode() == Password)
        selectAll();
}

}  // namespace host
