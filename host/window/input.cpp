#include "host/window/input.h"

#include <QApplication>
#include <QInputMethod>
#include <QLineEdit>
#include <QMouseEvent>
#include <QPushButton>

#include "host/keys/times.h"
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
    keyboard_.struck = [this](const keyboard::stroke& key) {
        if (hear(key))
            QTimer::singleShot(0, this, [this] { hand_over_codes(); });
    };
    keyboard_.dialog_comes = [this] { return dialog_comes(); };
    keyboard_.others_wait = [this] { return !held_.empty(); };
    qApp->installNativeEventFilter(&keyboard_);
    patience_.setSingleShot(true);
    patience_.callOnTimeout(this, [this] {
        // After a long script the end of a code may still wait in the queue.
        if (patience_.interval() > 0)
            return patience_.start(0);
        rhythm_.give_up();
        let_go();
    });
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

static bool is_secret(window* one) {
    return one && one->parts().values.secret.value_or(false);
}

/// Whether codes are looked for among the keys.
static bool hears_scanners() {
    // The toolkit's own dialogs have no event for a code.
    if (const auto* modal = QApplication::activeModalWidget(); modal && !dynamic_cast<const window_widget*>(modal))
        return false;
    const auto* box = qobject_cast<QLineEdit*>(QGuiApplication::focusObject());
    const auto* typed_in = focus::current();
    return !(box && box->echoMode() != QLineEdit::Normal) && !is_secret(open_windows::active()) &&
           !is_secret(typed_in ? &typed_in->holder() : nullptr);
}

static code_rhythm::stroke kind_of(const keyboard::stroke& key, bool letter) {
    return letter ? code_rhythm::stroke::letter : key.enter ? code_rhythm::stroke::enter : code_rhythm::stroke::other;
}

bool input::hear(const keyboard::stroke& key) {
    since_code_.invalidate();
    if (key.modifier)
        return false;
    // Two equal letters of a fast scanner look like a key that is held; a held key begins to repeat much later.
    const bool letter = !key.text.isEmpty() && !(key.repeated && !undecided_) &&
                        (answer_.pending() || keyboard_.awaits_enter() || hears_scanners());
    const int letters = rhythm_.letters();
    const auto verdict = rhythm_.strike(kind_of(key, letter), key.at);
    undecided_ = verdict == code_rhythm::verdict::undecided;
    // The timer lets go of what waits, unless another key comes before it.
    patience_.start(undecided_ ? rhythm_.patience() : 0);
    if (undecided_)
        letters_ = (letters_ + key.text).last(rhythm_.letters());
    if (verdict != code_rhythm::verdict::code)
        return false;
    held_.drop_from(key.number - letters);
    keyboard_.take_from(key.number - letters);
    since_code_.start();
    hasty_.enter_taken(key.at);
    // What was being composed before stays in its box.
    if (auto* box = QGuiApplication::focusObject(); box && !composed_.shown().isEmpty()) {
        QInputMethodEvent before;
        before.setCommitString(composed_.shown());
        held_.add(*box, before, {});
    }
    codes_ += letters_;
    return true;
}

bool input::hear_in_password(const keyboard::stroke& key) {
    auto* box = qobject_cast<QLineEdit*>(QGuiApplication::focusObject());
    if (key.modifier || !box || box->echoMode() == QLineEdit::Normal || is_secret(open_windows::active()))
        return false;
    const int letters = in_password_.letters();
    const auto verdict = in_password_.strike(kind_of(key, !key.text.isEmpty()), key.at);
    if (verdict != code_rhythm::verdict::code || letters < times::no_password)
        return false;
    hasty_.enter_taken(key.at);
    box->clear();
    // Nobody is told what may be a password after all.
    codes_ += "";
    QTimer::singleShot(0, this, [this] { hand_over_codes(); });
    return true;
}

void input::let_go() {
    undecided_ = false;
    patience_.stop();
    held_.let_go();
}

bool input::keep_key(QWindow& screen, const QKeyEvent& key) {
    const auto* waited = held_.key_of(key);
    const auto struck = waited ? *waited : keyboard_.come_through(key);
    if (!waited) {
        if (struck.taken)
            return true;
        if (!keyboard_.sees_below() && hear(struck)) {
            let_go();
            hand_over_codes();
            return true;
        }
        if (undecided_) {
            held_.add(screen, key, struck);
            return true;
        }
        let_go();
    }
    if (keyboard_.strikes_again() && keyboard_.strike_again(struck))
        return true;
    if (answer_.shuts(screen)) {
        answer_.come_forward();
        return true;
    }
    if (hear_in_password(struck))
        return true;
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

bool input::keep_composed(QObject& box, const QInputMethodEvent& text) {
    if (!held_.key_of(text)) {
        // What was made of a scanner's letters comes until its Enter has been answered.
        if (keyboard_.composes_code() ||
            (keyboard_.sees_below() && since_code_.isValid() && since_code_.elapsed() < times::answering))
            return true;
        if (undecided_ && keyboard_.sees_below()) {
            held_.add(box, text, keyboard_.last());
            return true;
        }
        let_go();
    }
    if (!composed_.is_meant(text))
        return true;
    if (!text.preeditString().isEmpty() || !text.commitString().isEmpty())
        hasty_.typed(QGuiApplication::focusWindow());
    return false;
}

void input::hand_over_codes() {
    // What was typed before the code comes before it.
    if (!undecided_)
        let_go();
    while (!codes_.isEmpty() && !answer_.pending()) {
        window* top = open_windows::in_use();
        if (!top)
            // A dialog is closing.
            return QTimer::singleShot(10, this, [this] { hand_over_codes(); });
        const QString code = codes_.takeFirst();
        // The window has only just come, and this may be a password.
        if (is_secret(top))
            continue;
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
        case QEvent::KeyRelease: {
            if (held_.key_of(event))
                return answer_.shuts(screen);
            const auto released = keyboard_.come_through(static_cast<QKeyEvent&>(event));
            if (held_.empty())
                return answer_.shuts(screen);
            held_.add(screen, event, released);
            return true;
        }
        case QEvent::MouseButtonPress:
            let_go();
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
            return keep_composed(*receiver, *static_cast<QInputMethodEvent*>(event));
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
