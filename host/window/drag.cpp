#include "host/window/drag.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWindow>

#include "host/style/units.h"
#include "host/window/window.h"

namespace host {

void drag(window& window) {
    if (auto* handle = window.widget()->window()->windowHandle())
        handle->startSystemMove();
}

namespace {

/// Moves a control with the mouse, until the button is released.
struct follower : QObject {
    explicit follower(control& held)
        : QObject{held.widget()}, held{held}, grip{held.widget()->mapFromGlobal(QCursor::pos())} {
        qApp->installEventFilter(this);
    }

    bool eventFilter(QObject* receiver, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonRelease || event->type() == QEvent::WindowBlocked)
            deleteLater();
        if (event->type() != QEvent::MouseMove || !receiver->isWidgetType())
            return false;
        const auto* around = held.widget()->parentWidget();
        const auto pointer = around->mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPosition().toPoint());
        const QPoint at{std::clamp(pointer.x(), 0, around->width()), std::clamp(pointer.y(), 0, around->height())};
        held.move_to(x_to_units(at.x() - grip.x()), y_to_units(at.y() - grip.y()));
        return true;
    }

    control& held;
    QPoint grip;
};

}  // namespace

void drag(control& control) {
    new follower{control};
}

}  // namespace host
