/*
 * Moves a window or a control along with the mouse while its button is held. Both functions
 * install a filter on the whole application, which sees mouse moves whichever widget receives
 * them. It ends itself at the release, when a modal window blocks, or when its callback returns
 * false. A window passes the movement to the platform at the first move, while a control is placed
 * again at each one.
 */
#include "host/window/drag.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWindow>

#include "host/style/units.h"
#include "host/window/window.h"

namespace host {
namespace {

/// Follows the mouse with a widget, until its button is released or `moved` returns false.
struct follower : QObject {
    follower(QWidget& held, std::function<bool(QPoint)> moved) : QObject{&held}, moved{std::move(moved)} {
        qApp->installEventFilter(this);
    }

    bool eventFilter(QObject* receiver, QEvent* event) override {
        const bool moves = event->type() == QEvent::MouseMove && receiver->isWidgetType();
        if (event->type() == QEvent::MouseButtonRelease || event->type() == QEvent::WindowBlocked ||
            (moves && !moved(static_cast<QMouseEvent*>(event)->globalPosition().toPoint())))
            deleteLater();
        // A release still reaches its receiver; only the moves are swallowed.
        return moves;
    }

    std::function<bool(QPoint)> moved;
};

}  // namespace

void drag(window& window) {
    // Not at the press: after a tap the window would go on following the mouse.
    new follower{*window.widget(), [&window](QPoint) {
                     if (auto* handle = window.widget()->window()->windowHandle())
                         handle->startSystemMove();
                     return false;
                 }};
}

void drag(control& control) {
    auto& held = *control.widget();
    new follower{held, [&control, grip = held.mapFromGlobal(QCursor::pos())](QPoint pointer) {
                     const auto* around = control.widget()->parentWidget();
                     pointer = around->mapFromGlobal(pointer);
                     // The held point is clamped, not the control's edges: gripped at x = 10 with
                     // the pointer at 0, the control goes to -10.
                     const QPoint at{std::clamp(pointer.x(), 0, around->width()),
                                     std::clamp(pointer.y(), 0, around->height())};
                     control.move_to(x_to_units(at.x() - grip.x()), y_to_units(at.y() - grip.y()));
                     return true;
                 }};
}

}  // namespace host
