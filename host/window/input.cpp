#include "host/window/input.h"

#include <QApplication>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QMouseEvent>

#include "host/window/application.h"
#include "host/window/focus.h"
#include "host/window/tab.h"
#include "host/window/window_parts.h"

namespace host {

input& input::state() {
    static auto& it = *new input;
    return it;
}

input::input() {
    qApp->installEventFilter(this);
    qApp->installNativeEventFilter(&clock_);
    patience_.setSingleShot(true);
    patience_.callOnTimeout(this, [this] {
        // After a long script the end of a code may still wait in the queue, or with an input method.
        if (patience_.interval() > 0 || clock_.expects_key())
            return patience_.start(clock_.expects_key() ? 5 : 0);
        rhythm_.give_up();
        let_go();
    });
}

void input::press(QWidget* widget, Qt::Key key) {
    const int running = down_.key();
    QKeyEvent press{QEvent::KeyPress, key, Qt::NoModifier};
    QApplication::sendEvent(widget, &press);
    down_.set_key(running);
}

/// Whether codes are looked for among the keys.
static bool hears_scanners(const QWindow& screen) {
    // The toolkit's own dialogs have no event for a code.
    if (const auto* modal = QApplication::activeModalWidget(); modal && !dynamic_cast<const window_widget*>(modal))
        return false;
    const auto* box = qobject_cast<QLineEdit*>(screen.focusObject());
    auto* top = opening::active();
    return !(box && box->echoMode() != QLineEdit::Normal) && !(top && top->parts().values.secret.value_or(false));
}

bool input::listen(QWindow& to, const QKeyEvent& key, const key_clock::stroke& struck) {
    using stroke = code_rhythm::stroke;
    const bool pressed = key.type() == QEvent::KeyPress;
    if (!held_.empty() && (!pressed || key.key() == Qt::Key_Shift)) {
        held_.add(to, key);
        return true;
    }
    if (!pressed || key.key() == Qt::Key_Shift)
        return false;
    // Two equal letters of a fast scanner look like a key that is held; a held key begins to repeat much later.
    const bool letter = types_letter(key) && !(struck.repeated && held_.empty()) && hears_scanners(to);
    const auto verdict = rhythm_.strike(letter                       ? stroke::letter
                                        : key_code(key) == key_enter ? stroke::enter
                                                                     : stroke::other,
                                        struck.at);
    if (verdict == code_rhythm::verdict::typed) {
        let_go();
        return false;
    }
    patience_.start(rhythm_.patience());
    if (verdict == code_rhythm::verdict::undecided) {
        held_.add(to, key);
        return true;
    }
    patience_.stop();
    hasty_.enter_taken(struck.at);
    codes_ += held_.take();
    if (codes_.size() == 1)
        hand_over_codes();
    return true;
}

void input::let_go() {
    patience_.stop();
    held_.let_go();
}

void input::hand_over_codes() {
    while (!codes_.isEmpty() && !answer_.pending()) {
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
    answer_.wait_for(message);
    // The second of two strokes was meant for the message.
    if (const auto* behind = message.parentWidget())
        hasty_.comes_back(behind->window()->windowHandle());
    QTimer::singleShot(0, this, [this] { hand_over_codes(); });
}

bool input::keep_from(QWindow& screen, QEvent& event) {
    switch (event.type()) {
        case QEvent::Show:
            if (screen.type() == Qt::Dialog)
                hasty_.opens(screen);
            return false;
        case QEvent::Expose:
            hasty_.is_painted(screen);
            return false;
        case QEvent::KeyPress:
        case QEvent::KeyRelease: {
            const auto& key = static_cast<QKeyEvent&>(event);
            const bool pressed = event.type() == QEvent::KeyPress, waited = held_.is_let_go(event);
            const auto struck = pressed && !waited ? clock_.time_of(key) : key_clock::stroke{clock_.last(), 0, false};
            if (!waited && listen(screen, key, struck))
                return true;
            if (answer_.shuts(screen)) {
                answer_.come_forward();
                return true;
            }
            return pressed && hasty_.is_hasty(screen, key, struck);
        }
        case QEvent::MouseButtonPress:
            let_go();
            if (answer_.shuts(screen))
                answer_.come_forward();
            [[fallthrough]];
        case QEvent::MouseButtonDblClick:
            return answer_.shuts(screen) || hasty_.is_hasty_click(screen);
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
        case QEvent::InputMethod: {
            const auto& composed = *static_cast<QInputMethodEvent*>(event);
            if (composed.preeditString().isEmpty() && composed.commitString().isEmpty())
                break;
            // What was typed before stands before it.
            let_go();
            rhythm_.strike(code_rhythm::stroke::other, clock_.last());
            hasty_.typed(QGuiApplication::focusWindow());
            break;
        }
        case QEvent::KeyPress:
            down_.note(*static_cast<QKeyEvent*>(event));
            return hasty_.ends_passed_over(*static_cast<QKeyEvent*>(event));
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
        case QEvent::ApplicationStateChange:
            down_.forget();
            break;
        default:
            break;
    }
    return false;
}

}  // namespace host
