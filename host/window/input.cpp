#include "host/window/input.h"

#include <QApplication>
#include <QInputMethod>
#include <QMouseEvent>
#include <QPushButton>

#include "host/window/application.h"
#include "host/window/focus.h"
#include "host/window/tab.h"
#include "host/window/waiting.h"
#include "host/window/window_parts.h"

namespace host {

input& input::state() {
    static auto& it = *new input;
    return it;
}

input::input() {
    qApp->installEventFilter(this);
    keyboard_.dialog_comes = [this] { return dialog_comes(); };
    qApp->installNativeEventFilter(&keyboard_);
}

bool input::dialog_comes() const {
    const auto* dialog = QGuiApplication::modalWindow();
    // A message above it has the keyboard for good.
    if (!dialog || !dialog->isVisible() || answer_.shuts(*dialog))
        return false;
    // So has what it has opened itself, and whatever drops down.
    const auto* used = QGuiApplication::focusWindow();
    return !used || (used != dialog && used->type() != Qt::Popup && !dialog->isAncestorOf(used));
}

void input::press(QWidget* widget, Qt::Key key, const QString& text) {
    const int running = down_.key();
    QKeyEvent press{QEvent::KeyPress, key, Qt::NoModifier, text};
    QApplication::sendEvent(widget, &press);
    down_.set_key(running);
}

void input::move_on(Qt::Key key) {
    const auto* here = focus::current();
    if (!here)
        return;
    moved_on(key);
    auto* inside = here->widget()->focusWidget();
    press(inside ? inside : here->widget(), key);
}

void input::type_again() {
    if (keyboard_.strike_again(running_))
        return;
    if (auto* box = QApplication::focusWidget())
        press(box, {}, down_.text());
}

bool input::keep_key(QWindow& screen, const QKeyEvent& key) {
    const auto struck = keyboard_.come_through(key);
    if (keyboard_.strikes_again() && keyboard_.strike_again(struck))
        return true;
    if (answer_.shuts(screen)) {
        answer_.come_forward();
        return true;
    }
    running_ = struck;
    composed_.go_on();
    const auto sense = hasty_.sense_of(screen, key, struck);
    if (sense != hasty_strokes::sense::moves_on)
        return sense == hasty_strokes::sense::none;
    const auto* here = focus::current();
    if (const auto* box = dynamic_cast<const edit*>(here); box && box->enter_may_hurry()) {
        hasty_.acted();
        return false;
    }
    // From the last box it comes to a button, and stays there.
    if (!dynamic_cast<const command_button*>(here))
        move_on(hasty_.way_on());
    return true;
}

bool input::keep_composed(const QInputMethodEvent& text) {
    if (!composed_.is_meant(text))
        return true;
    if (!text.preeditString().isEmpty() || !text.commitString().isEmpty())
        hasty_.typed(QGuiApplication::focusWindow());
    return false;
}

void input::wait_for_answer(QDialog& message) {
    answer_.wait_for(message);
    // The second of two strokes was meant for the message.
    if (const auto* behind = message.parentWidget())
        hasty_.comes_back(behind->window()->windowHandle());
}

/// A click elsewhere only chooses or leads to a box: somebody who aims at it sees it.
static bool is_on_button(const QMouseEvent& click) {
    return qobject_cast<QPushButton*>(QApplication::widgetAt(click.globalPosition().toPoint()));
}

bool input::keep_from(QWindow& screen, QEvent& event) {
    switch (event.type()) {
        case QEvent::Show:
            if (screen.type() == Qt::Dialog || (screen.type() == Qt::Window && QGuiApplication::focusWindow()))
                hasty_.opens(screen, running_);
            return false;
        case QEvent::Expose:
            hasty_.is_painted(screen);
            return false;
        case QEvent::KeyPress:
            return keep_key(screen, static_cast<QKeyEvent&>(event));
        case QEvent::KeyRelease:
            keyboard_.come_through(static_cast<QKeyEvent&>(event));
            return answer_.shuts(screen);
        case QEvent::MouseButtonPress:
            composed_.go_on();
            // Not every click takes the keyboard away from the box, whose text is wanted now.
            if (!composed_.shown().isEmpty()) {
                QGuiApplication::inputMethod()->commit();
                QGuiApplication::inputMethod()->reset();
            }
            if (answer_.shuts(screen))
                answer_.come_forward();
            [[fallthrough]];
        case QEvent::MouseButtonDblClick:
            return answer_.shuts(screen) ||
                   (hasty_.is_hasty_click(screen) && is_on_button(static_cast<QMouseEvent&>(event)));
        case QEvent::Close:
            event.setAccepted(!answer_.shuts(screen));
            return answer_.shuts(screen);
        case QEvent::MouseButtonRelease:
        case QEvent::Wheel:
            return answer_.shuts(screen);
        default:
            return false;
    }
}

/// The window or the page that lies there.
static ref<object> view_at(const QMouseEvent& event) {
    auto* one = control_of(QApplication::widgetAt(event.globalPosition().toPoint()));
    while (one && !dynamic_cast<tab_page*>(one)) {
        auto* around = dynamic_cast<control*>(&one->parent());
        if (!around)
            return one->holder();
        one = around;
    }
    return one;
}

bool input::eventFilter(QObject* receiver, QEvent* event) {
    if (receiver->isWindowType() && keep_from(static_cast<QWindow&>(*receiver), *event))
        return true;
    switch (event->type()) {
        case QEvent::InputMethod:
            return keep_composed(*static_cast<QInputMethodEvent*>(event));
        case QEvent::KeyPress:
            down_.note(*static_cast<QKeyEvent*>(event));
            return hasty_.ends_passed_over(*static_cast<QKeyEvent*>(event), running_.at);
        case QEvent::KeyRelease:
            down_.note(*static_cast<QKeyEvent*>(event));
            break;
        case QEvent::MouseButtonDblClick:
            // When the first click has brought another window or page here, the second is not meant for that one.
            if (receiver->isWindowType() && !(pressed_in_ == pressed_before_in_))
                return true;
            [[fallthrough]];
        case QEvent::MouseButtonPress:
            // The screen's window hears of both presses of a double click.
            if (receiver->isWindowType())
                pressed_before_in_ = std::exchange(pressed_in_, view_at(*static_cast<QMouseEvent*>(event)));
            [[fallthrough]];
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            down_.note(*static_cast<QMouseEvent*>(event));
            hasty_.forget_passed_over();
            break;
        case QEvent::PlatformSurface:
            if (receiver->isWindowType() &&
                static_cast<QPlatformSurfaceEvent*>(event)->surfaceEventType() == QPlatformSurfaceEvent::SurfaceCreated)
                promise_no_answer(static_cast<QWindow&>(*receiver));
            break;
        case QEvent::ApplicationStateChange:
            down_.forget();
            break;
        default:
            break;
    }
    return false;
}

}  // namespace host
