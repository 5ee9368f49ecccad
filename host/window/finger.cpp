#include "host/window/finger.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <algorithm>
#include <cmath>

#include "host/window/control.h"

// Works the mouse as the window system does. Qt's test library is built on it, so each Qt 6 has it.
Q_DECL_IMPORT void qt_handleMouseEvent(QWindow* window, const QPointF& in_window, const QPointF& on_screen,
                                       Qt::MouseButtons held, Qt::MouseButton button, QEvent::Type type,
                                       Qt::KeyboardModifiers modifiers, int time);

namespace host {

static void work_mouse(QWindow* window, QPointF at, quint64 time, QEvent::Type type) {
    qt_handleMouseEvent(window, window ? window->mapFromGlobal(at) : at, at,
                        type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton,
                        type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton, type,
                        QGuiApplication::keyboardModifiers(), static_cast<int>(time));
}

finger::finger() {
    releases_.setSingleShot(true);
    releases_.callOnTimeout([this] { release(); });
    waits_.callOnTimeout([this] {
        if (++waited_ == 4)
            waits_.stop();
    });
}

static bool is_near(QPointF way) {
    constexpr int slip = 16;
    return std::max(std::abs(way.x()), std::abs(way.y())) <= slip;
}

void finger::put_down(QPointF at, quint64 time) {
    from_ = at;
    down_ = {at, time};
    swipes_ = false;
    waited_ = 0;
    waits_.start(100);
    // For Qt, two clicks are a double click only on the same pixel and within 400 milliseconds.
    if (const auto before = std::exchange(before_, {});
        before && time - before->time <= 600 && is_near(at - before->on_screen))
        down_ = before;
    else
        before_ = down_;
}

void finger::take_bar(QWidget* widget, Qt::Orientation along) {
    for (bar_ = nullptr; widget && !bar_; widget = widget->isWindow() ? nullptr : widget->parentWidget()) {
        const auto* area = qobject_cast<QAbstractScrollArea*>(widget);
        for (auto* bar : area ? QList{area->horizontalScrollBar(), area->verticalScrollBar()}
                              : widget->findChildren<QScrollBar*>(Qt::FindDirectChildrenOnly)) {
            // A bar that is a control of its own scrolls nothing.
            if (bar->orientation() != along || !bar->isVisible() || control_of(bar) != control_of(widget))
                continue;
            bar_ = bar;
            bar_from_ = bar->value();
            const auto seen = area ? area->viewport()->size() : QSize{bar->pageStep(), bar->pageStep()};
            lines_ = double(bar->pageStep()) / std::max(1, along == Qt::Horizontal ? seen.width() : seen.height());
        }
    }
}

void finger::scroll(QPointF way) {
    if (!std::exchange(swipes_, true))
        take_bar(QApplication::widgetAt(from_.toPoint()),
                 std::abs(way.x()) > std::abs(way.y()) ? Qt::Horizontal : Qt::Vertical);
    if (bar_)
        bar_->setValue(bar_from_ - qRound(lines_ * (bar_->orientation() == Qt::Horizontal ? way.x() : way.y())));
    before_.reset();
}

bool finger::take(QWindow& window, QTouchEvent& touch) {
    release();
    // After a window has closed under a finger, Qt takes that for still down and never sends a TouchBegin again.
    if (touch.touchPointStates() == QEventPoint::Pressed) {
        const auto& point = touch.points().first();
        id_ = point.id();
        put_down(point.globalPosition(), touch.timestamp());
        if (qobject_cast<QScrollBar*>(QApplication::widgetAt(from_.toPoint())))
            down_.reset();
        else
            work_mouse(&window, down_->on_screen, down_->time, QEvent::MouseMove);
    }
    if (!down_)
        return false;
    if (const auto* point = touch.pointById(id_)) {
        if (const auto way = point->globalPosition() - from_; swipes_ || !is_near(way))
            scroll(way);
        if (point->state() == QEventPoint::Released)
            click(window, *std::exchange(down_, {}));
    }
    return true;
}

void finger::click(QWindow& window, const place& at) {
    if (swipes_)
        return;
    pressed_ = at;
    pressed_in_ = &window;
    // Not at once after the press, whose script may wait in a dialog.
    releases_.start();
    work_mouse(&window, at.on_screen, at.time, QEvent::MouseButtonPress);
}

void finger::release() {
    if (const auto at = std::exchange(pressed_, {}))
        work_mouse(pressed_in_, at->on_screen, at->time, QEvent::MouseButtonRelease);
}

}  // namespace host
