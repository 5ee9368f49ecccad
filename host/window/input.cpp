#include "host/window/input.h"

#include <QApplication>
#include <QDialog>
#include <QMouseEvent>
#include <QPlainTextEdit>

#include "host/window/application.h"
#include "host/window/tab.h"
#include "host/window/window_parts.h"

namespace host {

input& input::state() {
    static auto& it = *new input;
    return it;
}

input::input() {
    qApp->installEventFilter(this);
    pause_.setSingleShot(true);
    pause_.callOnTimeout(this, [this] {
        // After a long script the end of a code may still wait in the queue.
        if (pause_.interval() > 0)
            pause_.start(0);
        else
            let_go();
    });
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

bool input::listen(QWindow& to, const QKeyEvent& key) {
    // Milliseconds. A scanner's letters are no further apart on the average, which lets a busy system stumble. Three
    // keys may be rolled by a hand, and some scanners take their time for the Enter.
    static constexpr quint64 between_letters = 50, stumble = 30, before_enter = 250;
    static constexpr qsizetype shortest = 4;
    // The toolkit's own dialogs have no event for a code.
    if (const auto* modal = QApplication::activeModalWidget(); modal && !dynamic_cast<const window_widget*>(modal))
        return false;

    QString typed;
    quint64 last = 0;
    for (const auto& one : held_)
        if (one->type() == QEvent::KeyPress) {
            typed += one->text();
            last = one->timestamp();
        }
    // Two equal letters of a fast scanner look like a key that is held; a held key begins to repeat much later.
    const bool pressed = key.type() == QEvent::KeyPress && !(key.isAutoRepeat() && typed.isEmpty());
    if (pressed && key_code(key) == key_enter && typed.size() >= shortest && key.timestamp() - last <= before_enter) {
        held_.clear();
        pause_.stop();
        codes_ += typed;
        if (codes_.size() == 1)
            hand_over_codes();
        return true;
    }
    const bool letter = pressed && !(key.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier)) &&
                        !key.text().isEmpty() && key.text()[0].isPrint();
    if (!letter && !typed.isEmpty() && (key.type() == QEvent::KeyRelease || key.key() == Qt::Key_Shift)) {
        held_.emplace_back(key.clone());
        return true;
    }
    const auto due = [&] {
        return held_.front()->timestamp() + static_cast<quint64>(typed.size()) * between_letters + stumble;
    };
    if (!letter || (!typed.isEmpty() && key.timestamp() > due())) {
        let_go();
        typed = "";
    }
    if (!letter)
        return false;
    held_for_ = &to;
    held_.emplace_back(key.clone());
    typed += key.text();
    pause_.start(static_cast<int>(typed.size() < shortest ? due() - key.timestamp() : before_enter));
    return true;
}

void input::let_go() {
    pause_.stop();
    for (const auto& key : std::exchange(held_, {}))
        if (held_for_) {
            let_go_ = key.get();
            QCoreApplication::sendEvent(held_for_, key.get());
            let_go_ = nullptr;
        }
}

void input::hand_over_codes() {
    while (!codes_.isEmpty() && !message_) {
        window* top = opening::active();
        if (const auto* frame = dynamic_cast<frame_window*>(top); frame && frame->active_sheet())
            top = frame->active_sheet().get();
        if (!top)
            // A dialog is closing.
            return QTimer::singleShot(10, this, [this] { hand_over_codes(); });
        const QString code = codes_.takeFirst();
        if (dispatch([&] { return top->scanned(code); }) == 0)
            message_box("提示：", "扫描的条码 " + code + " 不能在此使用 ...");
    }
}

void input::wait_for_answer(QDialog& message) {
    const auto message_before = std::exchange(message_, &message);
    const auto modal_before = std::exchange(modal_below_, QApplication::activeModalWidget());
    QEventLoop until_answered;
    QObject::connect(&message, &QDialog::finished, &until_answered, &QEventLoop::quit);
    message.setModal(false);
    message.show();
    until_answered.exec();
    message_ = message_before;
    modal_below_ = modal_before;
    if (auto* behind = message.parentWidget()) {
        behind->window()->activateWindow();
        // The second of two strokes was meant for the message.
        newest_ = behind->window()->windowHandle();
        since_newest_.start();
    }
    QTimer::singleShot(0, this, [this] { hand_over_codes(); });
}

bool input::is_shut(const QWindow& screen) const {
    return message_ && &screen != message_->windowHandle() && QApplication::activeModalWidget() == modal_below_;
}

bool input::is_rash(const QWindow& screen, const QKeyEvent& key) {
    static constexpr quint64 bouncing = 250;  // milliseconds
    if (key_code(key) == Qt::Key_Space)
        return is_unread(screen);
    if (key_code(key) != key_enter || qobject_cast<QPlainTextEdit*>(screen.focusObject()))
        return false;
    const auto since_last = key.timestamp() - std::exchange(last_enter_, key.timestamp());
    return key.isAutoRepeat() || since_last < bouncing || is_unread(screen);
}

bool input::is_unread(const QWindow& screen) const {
    static constexpr int reading = 300;  // milliseconds
    return &screen == newest_ && (!since_newest_.isValid() || since_newest_.elapsed() < reading);
}

bool input::keep_from(QWindow& screen, QEvent& event) {
    switch (event.type()) {
        case QEvent::Show:
            if (screen.type() == Qt::Dialog) {
                newest_ = &screen;
                since_newest_.invalidate();
            }
            return false;
        case QEvent::Expose:
            if (&screen == newest_ && !since_newest_.isValid())
                since_newest_.start();
            return false;
        case QEvent::KeyPress:
        case QEvent::KeyRelease: {
            const auto& key = static_cast<QKeyEvent&>(event);
            if (&event != let_go_ && listen(screen, key))
                return true;
            if (is_shut(screen)) {
                // The screen may have put the message behind.
                message_->raise();
                message_->activateWindow();
                return true;
            }
            return event.type() == QEvent::KeyPress && is_rash(screen, key);
        }
        case QEvent::MouseButtonPress:
            let_go();
            if (is_shut(screen))
                message_->activateWindow();
            [[fallthrough]];
        case QEvent::MouseButtonDblClick:
            return is_shut(screen) || is_unread(screen);
        case QEvent::Close:
            event.setAccepted(!is_shut(screen));
            return is_shut(screen);
        case QEvent::MouseButtonRelease:
        case QEvent::Wheel:
            return is_shut(screen);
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
        case QEvent::KeyPress: {
            const auto& key = *static_cast<QKeyEvent*>(event);
            key_ = key_code(key);
            text_ = key.text();
            modifiers_ = key.modifiers();
            return std::exchange(passed_over_, false) && key_ == key_enter;
        }
        case QEvent::KeyRelease:
            if (!static_cast<QKeyEvent*>(event)->isAutoRepeat())
                key_ = 0;
            modifiers_ = static_cast<QKeyEvent*>(event)->modifiers();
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
            buttons_ = static_cast<QMouseEvent*>(event)->buttons();
            modifiers_ = static_cast<QMouseEvent*>(event)->modifiers();
            passed_over_ = false;
            break;
        case QEvent::ApplicationStateChange:
            // Releases are not seen while another program has the keyboard.
            key_ = 0;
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
