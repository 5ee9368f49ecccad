/*
 * Turns Qt's paint and mouse events into calls of the stored functions. A mouse event that has no
 * function here, or another button, is ignored and so passes to the parent.
 */
#include "host/window/plain_widget.h"

#include <QMouseEvent>
#include <QPainter>

#include "host/object/object.h"

namespace host {

void plain_widget::paintEvent(QPaintEvent*) {
    if (!paint)
        return;
    QPainter painter{this};
    paint(painter);
}

void plain_widget::mousePressEvent(QMouseEvent* event) {
    if (!clicked || event->button() != Qt::LeftButton)
        return event->ignore();
    held_ = true;
    if (pressed)
        dispatch(pressed);
}

void plain_widget::mouseReleaseEvent(QMouseEvent* event) {
    if (!clicked || event->button() != Qt::LeftButton)
        return event->ignore();
    // The flag goes down even when the button is released outside, so dragging off the widget
    // cancels the click.
    if (std::exchange(held_, false) && rect().contains(event->position().toPoint()))
        dispatch(clicked);
}

void plain_widget::mouseDoubleClickEvent(QMouseEvent* event) {
    if (!doubleclicked || event->button() != Qt::LeftButton)
        return event->ignore();
    dispatch(doubleclicked);
}

}  // namespace host
