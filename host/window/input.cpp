#include "host/window/input.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QWidget>

#include "host/window/application.h"
#include "host/window/window.h"

namespace host {

input& input::state() {
    static auto& it = *new input;
    return it;
}

input::input() {
    qApp->installEventFilter(this);
}

bool input::is_down(int code) const {
    switch (code) {
        case 1:
            return buttons_ & Qt::LeftButton;
        case 2:
            return buttons_ & Qt::RightButton;
        case 4:
            return buttons_ & Qt::MiddleButton;
        case 16:
            return key_ == code || modifiers_ & Qt::ShiftModifier;
        case 17:
            return key_ == code || modifiers_ & Qt::ControlModifier;
        case 18:
            return key_ == code || modifiers_ & Qt::AltModifier;
        default:
            return code != 0 && key_ == code;
    }
}

void input::pass_over(const QKeyEvent& key) {
    passed_over_ = key_code(key) != Qt::Key_Space && !key.text().isEmpty() && key.text()[0].isPrint();
}

void input::press(QWidget* widget, Qt::Key key) {
    const int running = key_;
    QKeyEvent press{QEvent::KeyPress, key, Qt::NoModifier};
    QApplication::sendEvent(widget, &press);
    key_ = running;
}

/// Collects what comes faster than fingers are.
void input::listen(const QKeyEvent& key) {
    static constexpr quint64 pause = 50;      // milliseconds
    static constexpr qsizetype shortest = 4;  // three keys may be rolled by a hand
    if (key.timestamp() - std::exchange(last_press_, key.timestamp()) > pause)
        fast_ = "";
    scanned_ = "";
    if (key_ == key_enter) {
        const QString text = std::exchange(fast_, "");
        if (text.size() >= shortest)
            scanned_ = text;
    } else if (!text_.isEmpty() && text_[0].isPrint()) {
        fast_ += text_;
    } else if (key.key() != Qt::Key_Shift) {
        fast_ = "";
    }
}

static ref<window> window_at(const QMouseEvent* event) {
    const auto* control = control_of(QApplication::widgetAt(event->globalPosition().toPoint()));
    return control ? ref<window>{control->holder()} : nullptr;
}

bool input::eventFilter(QObject* receiver, QEvent* event) {
    switch (event->type()) {
        case QEvent::KeyPress: {
            const auto& key = *static_cast<QKeyEvent*>(event);
            key_ = key_code(key);
            text_ = key.text();
            modifiers_ = key.modifiers();
            // One press comes to several widgets in turn.
            if (std::exchange(pressed_key_, key.key()) != key.key())
                listen(key);
            return std::exchange(passed_over_, false) && key_ == key_enter;
        }
        case QEvent::KeyRelease:
            if (!static_cast<QKeyEvent*>(event)->isAutoRepeat())
                key_ = pressed_key_ = 0;
            modifiers_ = static_cast<QKeyEvent*>(event)->modifiers();
            break;
        case QEvent::MouseButtonDblClick:
            // When the first click has brought another window here, the second is not meant for that one.
            if (receiver->isWindowType() && !(pressed_in_ == pressed_before_in_))
                return true;
            [[fallthrough]];
        case QEvent::MouseButtonPress:
            // The screen's window hears of a press before the widget does, and of both presses of a double click.
            if (receiver->isWindowType())
                pressed_before_in_ = std::exchange(pressed_in_, window_at(static_cast<QMouseEvent*>(event)));
            [[fallthrough]];
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            buttons_ = static_cast<QMouseEvent*>(event)->buttons();
            modifiers_ = static_cast<QMouseEvent*>(event)->modifiers();
            passed_over_ = false;
            fast_ = "";
            break;
        case QEvent::ApplicationStateChange:
            // Releases are not seen while another program has the keyboard.
            key_ = pressed_key_ = 0;
            modifiers_ = {};
            buttons_ = {};
            break;
        default:
            break;
    }
    return false;
}

int key_code(const QKeyEvent& event) {
    const int key = event.key();
    if (event.modifiers() & Qt::KeypadModifier && key >= Qt::Key_0 && key <= Qt::Key_9)
        return 96 + key - Qt::Key_0;
    if ((key >= Qt::Key_0 && key <= Qt::Key_9) || (key >= Qt::Key_A && key <= Qt::Key_Z) || key == Qt::Key_Space)
        return key;
    if (key >= Qt::Key_F1 && key <= Qt::Key_F24)
        return 112 + key - Qt::Key_F1;
    switch (key) {
        case Qt::Key_Backspace:
            return 8;
        case Qt::Key_Tab:
        case Qt::Key_Backtab:
            return 9;
        case Qt::Key_Return:
        case Qt::Key_Enter:
            return key_enter;
        case Qt::Key_Shift:
            return 16;
        case Qt::Key_Control:
            return 17;
        case Qt::Key_Alt:
            return 18;
        case Qt::Key_Pause:
            return 19;
        case Qt::Key_CapsLock:
            return 20;
        case Qt::Key_Escape:
            return 27;
        case Qt::Key_PageUp:
            return 33;
        case Qt::Key_PageDown:
            return 34;
        case Qt::Key_End:
            return 35;
        case Qt::Key_Home:
            return 36;
        case Qt::Key_Left:
            return 37;
        case Qt::Key_Up:
            return 38;
        case Qt::Key_Right:
            return 39;
        case Qt::Key_Down:
            return 40;
        case Qt::Key_Insert:
            return 45;
        case Qt::Key_Delete:
            return 46;
        case Qt::Key_Asterisk:
            return 106;
        case Qt::Key_Plus:
            return 107;
        case Qt::Key_Minus:
            return 109;
        case Qt::Key_Period:
            return event.modifiers() & Qt::KeypadModifier ? 110 : 190;
        case Qt::Key_Slash:
            return event.modifiers() & Qt::KeypadModifier ? 111 : 191;
        default:
            return 0;
    }
}

unsigned long mouse_flags(Qt::MouseButtons buttons, Qt::KeyboardModifiers modifiers) {
    return (buttons & Qt::LeftButton ? 1UL : 0) | (buttons & Qt::RightButton ? 2UL : 0) |
           (modifiers & Qt::ShiftModifier ? 4UL : 0) | (modifiers & Qt::ControlModifier ? 8UL : 0) |
           (buttons & Qt::MiddleButton ? 16UL : 0);
}

}  // namespace host
