/*
 * Reacts to presses and focus changes on top of what the plain entry line does: the press that has
 * brought the focus keeps an existing selection, and a press while disabled takes the focus away
 * elsewhere.
 */
#include "host/window/line_box.h"

#include <QFocusEvent>

#include "host/object/object.h"
#include "host/window/control.h"
#include "host/window/focus.h"

namespace host {

line_box::line_box() {
    connect(this, &entry_line::cursorPositionChanged, this, &line_box::clean_around);
    connect(this, &entry_line::selectionChanged, this, &line_box::clean_around);
}

/// Repaints the box and one pixel around it: when the scale is a fraction, cursor and selection reach that far.
void line_box::clean_around() {
    if (parentWidget())
        parentWidget()->update(geometry().adjusted(-1, -1, 1, 1));
}

bool line_box::event(QEvent* event) {
    // Qt doesn't pass presses on a disabled widget to mousePressEvent(), so this one has to be
    // caught here.
    if (const auto* locked = control_of(this); event->type() == QEvent::MouseButtonPress && !isEnabled() && locked)
        dispatch([locked] { focus::take_away(locked->holder()); });
    return entry_line::event(event);
}

void line_box::focusInEvent(QFocusEvent* event) {
    clicked_into_ = event->reason() == Qt::MouseFocusReason;
    entry_line::focusInEvent(event);
    if (echoMode() == Password && event->reason() != Qt::ActiveWindowFocusReason)
        selectAll();
}

void line_box::focusOutEvent(QFocusEvent* event) {
    entry_line::focusOutEvent(event);
    clean_around();
}

void line_box::mousePressEvent(QMouseEvent* event) {
    // The first press clears the flag, so a second click moves the cursor as usual.
    if (std::exchange(clicked_into_, false) && hasSelectedText() && event->button() == Qt::LeftButton)
        return keep_selection(*event);
    entry_line::mousePressEvent(event);
}

}  // namespace host
