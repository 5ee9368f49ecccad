#include "host/window/line_box.h"

#include <QFocusEvent>

namespace host {

void line_box::focusInEvent(QFocusEvent* event) {
    clicked_into_ = event->reason() == Qt::MouseFocusReason;
    QLineEdit::focusInEvent(event);
}

void line_box::mousePressEvent(QMouseEvent* event) {
    if (std::exchange(clicked_into_, false) && hasSelectedText())
        return;
    QLineEdit::mousePressEvent(event);
}

}  // namespace host
