/*
 * Puts two arrows into a line edit and turns clicks, arrow keys and the wheel into steps of 1 or
 * -1. It is a child of the box and also filters its events, which is how it learns of keys, wheel
 * and new sizes. Each way ends in go(), the one place that refuses steps for a read-only box.
 */
#include "host/window/spinner.h"

#include <QKeyEvent>
#include <QLineEdit>
#include <QMouseEvent>
#include <QPainter>

#include "host/object/object.h"
#include "host/style/style.h"

namespace host {

static constexpr int breadth = 15;  // pixels

spinner::spinner(QLineEdit& box, std::function<void(int)> step) : QWidget{&box}, step_{std::move(step)} {
    setCursor(Qt::ArrowCursor);
    // Keeps the text from running beneath the arrows.
    box.setTextMargins(0, 0, breadth, 0);
    box.installEventFilter(this);
    stand_at_edge();
    show();
}

// Leaves one pixel free for the frame of the box: in one of 100 by 24 the arrows start at 84, 1
// and measure 15 by 22.
void spinner::stand_at_edge() {
    setGeometry(parentWidget()->width() - breadth - 1, 1, breadth, parentWidget()->height() - 2);
}

void spinner::go(int by) {
    if (!static_cast<QLineEdit*>(parent())->isReadOnly())
        dispatch([&] { step_(by); });
}

bool spinner::eventFilter(QObject*, QEvent* event) {
    switch (event->type()) {
        case QEvent::Resize:
            stand_at_edge();
            return false;
        case QEvent::KeyPress: {
            const int key = static_cast<QKeyEvent*>(event)->key();
            if (key != Qt::Key_Up && key != Qt::Key_Down)
                return false;
            go(key == Qt::Key_Up ? 1 : -1);
            return true;
        }
        case QEvent::Wheel: {
            const int turned = static_cast<QWheelEvent*>(event)->angleDelta().y();
            // Without the focus the wheel is left to the box, so that rolling over it changes no
            // value by accident.
            if (turned == 0 || !parentWidget()->hasFocus())
                return false;
            go(turned > 0 ? 1 : -1);
            return true;
        }
        default:
            return false;
    }
}

void spinner::paintEvent(QPaintEvent*) {
    QPainter painter{this};
    const QColor ink{isEnabled() ? tone::soft_ink : tone::faint_ink};
    draw_arrow(painter, {0, 0, width(), height() / 2}, ink, 180);
    draw_arrow(painter, {0, height() / 2, width(), height() / 2}, ink);
}

void spinner::mousePressEvent(QMouseEvent* event) {
    // The upper half counts up. Double clicks come here too, so each of several quick clicks makes
    // a step.
    if (event->button() == Qt::LeftButton)
        go(event->position().y() < height() / 2.0 ? 1 : -1);
}

}  // namespace host
