/*
 * Routes the program's mouse events to one control through an event filter on the application
 * object, which sees an event before its receiver does. `begin` records the control and installs
 * the filter, `end` undoes both without telling anyone, and `lose` ends the capture and then
 * raises capturelost. The three public functions all work on one shared `redirection`, whose
 * `owner` is null while nothing is captured.
 */
#include "host/window/capture.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <QMouseEvent>

#include "host/window/control.h"

namespace host {
namespace {

/// Sees every event of the program while a control has captured the mouse.
struct redirection : QObject {
    ref<control> owner;
    QPointer<QWidget> target;
    // True when `begin` itself has switched propagation off, so that `end` restores only what was
    // changed here.
    bool climbs = false;

    void begin(control& by);
    void end();
    void lose();
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    void send(const QMouseEvent& seen);
    void move_outside();
};

redirection& the_capture() {
    // Allocated once and never freed, so its destructor doesn't run while the program exits.
    static auto& it = *new redirection;
    return it;
}

void redirection::begin(control& by) {
    owner = by;
    auto* area = qobject_cast<QAbstractScrollArea*>(by.widget());
    // A scroll area receives the mouse on its viewport, so the events have to go there.
    target = area ? area->viewport() : by.widget();
    // Events that the control ignores would go to its parents, and from there back to the control.
    climbs = !target->testAttribute(Qt::WA_NoMousePropagation);
    target->setAttribute(Qt::WA_NoMousePropagation);
    qApp->installEventFilter(this);
}

void redirection::end() {
    qApp->removeEventFilter(this);
    if (target && climbs)
        target->setAttribute(Qt::WA_NoMousePropagation, false);
    owner = nullptr;
    target = nullptr;
}

void redirection::lose() {
    // `end` clears `owner`, so a copy is kept for the event; its script runs when the capture is
    // already over.
    const auto loser = owner;
    end();
    if (loser)
        dispatch([&] { loser->capturelost(); });
}

void redirection::send(const QMouseEvent& seen) {
    QMouseEvent sent{seen.type(),           target->mapFromGlobal(seen.globalPosition()),
                     seen.globalPosition(), seen.button(),
                     seen.buttons(),        seen.modifiers()};
    QApplication::sendEvent(target, &sent);
}

void redirection::move_outside() {
    // One pixel left of and above the top left corner: outside the target, whatever its size.
    const QPoint outside{-1, -1};
    QMouseEvent sent{QEvent::MouseMove,
                     outside,
                     target->mapToGlobal(outside),
                     Qt::NoButton,
                     QApplication::mouseButtons(),
                     QApplication::keyboardModifiers()};
    QApplication::sendEvent(target, &sent);
}

bool redirection::eventFilter(QObject* receiver, QEvent* event) {
    if (!owner || !target) {
        end();
        return false;
    }
    switch (event->type()) {
        case QEvent::MouseMove:
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseButtonDblClick:
            // What `send` and `move_outside` send passes through this filter too; letting the
            // target's own events through keeps that from recursing without end. Objects that
            // aren't widgets, such as a QWindow, must get theirs, because Qt makes the widget
            // events from them.
            if (receiver == target || !receiver->isWidgetType())
                return false;
            event->accept();
            send(*static_cast<QMouseEvent*>(event));
            return true;
        case QEvent::Leave:
            // True for a QWindow but not for a widget, so a move from one widget to another within
            // a window sends nothing.
            if (receiver->isWindowType())
                move_outside();
            break;
        case QEvent::Show:
            if (const auto* window = qobject_cast<QWidget*>(receiver);
                window && window->isWindow() && window->windowType() != Qt::ToolTip)
                lose();
            break;
        case QEvent::EnabledChange:
            if (receiver == target && !target->isEnabled())
                lose();
            break;
        case QEvent::Hide:
            if (receiver == target)
                lose();
            break;
        case QEvent::WindowBlocked:
        case QEvent::ApplicationDeactivate:
            lose();
            break;
        default:
            break;
    }
    return false;
}

}  // namespace

void capture(control& by) {
    auto& now = the_capture();
    if (now.owner.get() == &by)
        return;
    if (now.owner)
        now.lose();
    now.begin(by);
}

void release_capture() {
    if (the_capture().owner)
        the_capture().end();
}

control* capturing() {
    return the_capture().owner.get();
}

}  // namespace host
