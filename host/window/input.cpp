#include "host/window/input.h"

#include <QApplication>
#include <QInputMethod>
#include <QLineEdit>
#include <QMenu>
#include <QMouseEvent>
#include <QPlainTextEdit>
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
    keyboard_.dialog_opens = &input::dialog_opens;
    keyboard_.finger_taps = [this] { return finger_.taps(); };
    qApp->installNativeEventFilter(&keyboard_);
}

bool input::dialog_opens() {
    const auto* used = QGuiApplication::focusWindow();
    return used ? is_behind_dialog(*used) : QGuiApplication::modalWindow() != nullptr;
}

bool input::holds(int code) const {
    return code != 0 && (key_ == code || (code == 16 && modifiers_ & Qt::ShiftModifier) ||
                         (code == 17 && modifiers_ & Qt::ControlModifier));
}

void input::press(QWidget* widget, Qt::Key key, const QString& text) {
    const int running = key_;
    QKeyEvent press{QEvent::KeyPress, key, Qt::NoModifier, text};
    QApplication::sendEvent(widget, &press);
    key_ = running;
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
    if (keyboard_.press_again())
        return;
    if (auto* box = QApplication::focusWidget())
        press(box, {}, text_);
}

void input::come_back(QWidget& window) {
    // Without a window manager no window gets the keyboard by itself.
    window.activateWindow();
    // A second Enter or click may still have been meant for the message.
    hasty_.comes_back(window.windowHandle());
    run_later([this] { report_lost_text(); });
}

void input::report_lost_text() {
    auto* used = open_windows::in_use();
    const auto* dialog = QApplication::activeModalWidget();
    if (!used || (dialog && dialog != used->widget()) || !hasty_.take_lost_text())
        return;
    if (used->text_lost() != 1) {
        if (!focus::current())
            focus::enter(*used);
        message_box("提示", "刚才扫描或输入的都没有录入 ...");
    }
    hasty_.take_lost_text();  // the message holds for what was typed into it, too
}

/// Whether a box would type the letter of this shortcut. In menus it chooses an entry.
static bool is_unknown_shortcut(const QKeyEvent& key) {
    return key.modifiers() & (Qt::AltModifier | Qt::MetaModifier) && !key.text().isEmpty() && key.text()[0].isPrint() &&
           !QApplication::activePopupWidget();
}

bool input::keep_key(QWindow& window, const QKeyEvent& key) {
    if (is_unknown_shortcut(key)) {
        QKeyEvent silent{key.type(), key.key(), key.modifiers(), {}, key.isAutoRepeat()};
        silent.setTimestamp(key.timestamp());
        QCoreApplication::sendEvent(&window, &silent);
        return true;
    }
    composed_.go_on();
    const auto sense = hasty_.sense_of(window, key, key.isAutoRepeat() || keyboard_.repeats(), keyboard_.is_early());
    if (sense != hasty_presses::sense::moves_on)
        return sense == hasty_presses::sense::none;
    const auto* here = focus::current();
    if (const auto* box = dynamic_cast<const edit*>(here); box && box->enter_may_hurry()) {
        hasty_.acted();
        return false;
    }
    // A quick second Enter skips boxes, but no button.
    if (!dynamic_cast<const command_button*>(here))
        move_on(hasty_.way_on());
    return true;
}

bool input::keep_composed(const QInputMethodEvent& text) {
    if (!composed_.is_meant(text))
        return true;
    if (!text.preeditString().isEmpty() || !text.commitString().isEmpty()) {
        hasty_.typed(QGuiApplication::focusWindow());
        hasty_.forget_ignored_text();
    }
    return false;
}

/// Qt marks the second press of a double click, which the widgets don't get: they would take it for another click.
struct marked_click : QMouseEvent {
    using QMouseEvent::QMouseEvent;
    explicit marked_click(const QMouseEvent& click) : QMouseEvent{click} {}
    bool is_second() const { return m_doubleClick; }
    void mark(bool second) { m_doubleClick = second; }
};

bool input::keep_click(QWindow& window, const QMouseEvent& click) {
    const auto type = click.type();
    const auto at = click.position(), on_screen = click.globalPosition();
    const auto button = click.button();
    const auto buttons = click.buttons();
    const auto modifiers = click.modifiers();
    const auto time = click.timestamp();
    const bool second = marked_click{click}.is_second();
    // Not a clone, which would share its state with the next event.
    const auto later = [=, to = QPointer{&window}] {
        marked_click again{type, at, at, on_screen, button, buttons, modifiers};
        again.setTimestamp(time);
        again.mark(second);
        if (to && !is_behind_dialog(*to))
            QCoreApplication::sendEvent(to, &again);
    };
    if (keyboard_.run_behind(static_cast<quint32>(time), later))
        return true;
    if (click.type() == QEvent::MouseButtonRelease)
        return false;
    composed_.go_on();
    // Finishes the word that is being composed: a click on a button leaves the focus in the box, and its script reads
    // the text.
    if (!composed_.shown().isEmpty()) {
        QGuiApplication::inputMethod()->commit();
        QGuiApplication::inputMethod()->reset();
    }
    // Only clicks on buttons are dropped: others just select something or move the focus.
    return hasty_.is_hasty_click(window) &&
           qobject_cast<QPushButton*>(QApplication::widgetAt(click.globalPosition().toPoint()));
}

bool input::keep_release(const QWidget& widget, const QMouseEvent& release) const {
    // X11 would paste what was marked last, and a click into a figure marks it.
    if (release.button() == Qt::MiddleButton)
        return qobject_cast<const QLineEdit*>(&widget) || qobject_cast<const QPlainTextEdit*>(widget.parent());
    // The press that has opened a menu would choose the entry that the mouse slips onto.
    constexpr int slip = 16;
    const auto way = release.globalPosition() - release.points().first().globalPressPosition();
    return qobject_cast<const QMenu*>(&widget) && !menu_pressed_ &&
           std::max(std::abs(way.x()), std::abs(way.y())) <= slip;
}

bool input::keep_from(QWindow& window, QEvent& event) {
    switch (event.type()) {
        case QEvent::Show:
            if (window.type() == Qt::Dialog || (window.type() == Qt::Window && QGuiApplication::focusWindow()))
                hasty_.opens(window);
            return false;
        case QEvent::Expose:
            hasty_.is_painted(window);
            return false;
        case QEvent::WindowUnblocked:
            keyboard::comes_to_front(window);
            return false;
        case QEvent::KeyPress:
            finger_.typed();
            return keep_key(window, static_cast<QKeyEvent&>(event));
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
            event.setAccepted(finger_.take(window, static_cast<QTouchEvent&>(event)));
            return event.isAccepted();
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonDblClick:
        case QEvent::MouseButtonRelease:
            return keep_click(window, static_cast<QMouseEvent&>(event));
        default:
            return false;
    }
}

/// Returns the window or the tab page under the mouse; null for a menu or a list that has dropped down.
static ref<object> view_at(const QMouseEvent& event) {
    const auto* hit = QApplication::widgetAt(event.globalPosition().toPoint());
    if (hit && hit->window()->windowType() == Qt::Popup)
        return {};
    auto* one = control_of(hit);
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
    if (event->type() == QEvent::MouseButtonRelease && receiver->isWidgetType() &&
        keep_release(static_cast<QWidget&>(*receiver), *static_cast<QMouseEvent*>(event)))
        return true;
    switch (event->type()) {
        case QEvent::InputMethod:
            return keep_composed(*static_cast<QInputMethodEvent*>(event));
        case QEvent::KeyPress: {
            const auto& key = *static_cast<QKeyEvent*>(event);
            key_ = key_code(key);
            text_ = types_letter(key) ? key.text() : "";
            modifiers_ = key.modifiers();
            // While the window itself has the keyboard, an Enter can only be meant for that text.
            const auto* used = open_windows::in_use();
            if (!hasty_.ends_ignored_text(key, used && QApplication::focusWidget() == used->widget()))
                return false;
            dispatch([this] { report_lost_text(); });
            return true;
        }
        case QEvent::KeyRelease:
            if (!static_cast<QKeyEvent*>(event)->isAutoRepeat())
                key_ = 0;
            break;
        case QEvent::MouseButtonDblClick:
            // When the first click has brought another window or page here, the second click wasn't meant for it.
            if (receiver->isWindowType() && !(pressed_in_ == pressed_before_in_))
                return true;
            // When it has only closed a menu, the second one is the first for what lies here.
            if (receiver->isWindowType() && before_closed_menu_ && !closes_menu_) {
                const auto& click = *static_cast<QMouseEvent*>(event);
                QMouseEvent first{QEvent::MouseButtonPress, click.position(), click.scenePosition(),
                                  click.globalPosition(),   click.button(),   click.buttons(),
                                  click.modifiers()};
                first.setTimestamp(click.timestamp());
                QCoreApplication::sendEvent(receiver, &first);
                return true;
            }
            [[fallthrough]];
        case QEvent::MouseButtonPress:
            hasty_.forget_ignored_text();
            menu_pressed_ = qobject_cast<QMenu*>(receiver);
            // A QWindow gets both presses of a double click, and then the double click itself.
            if (receiver->isWindowType()) {
                pressed_before_in_ = std::exchange(pressed_in_, view_at(*static_cast<QMouseEvent*>(event)));
                before_closed_menu_ = std::exchange(closes_menu_, QApplication::activePopupWidget());
            }
            [[fallthrough]];
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            modifiers_ = static_cast<QMouseEvent*>(event)->modifiers();
            break;
        case QEvent::PlatformSurface:
            if (receiver->isWindowType() &&
                static_cast<QPlatformSurfaceEvent*>(event)->surfaceEventType() == QPlatformSurfaceEvent::SurfaceCreated)
                promise_no_answer(static_cast<QWindow&>(*receiver));
            break;
        case QEvent::ApplicationStateChange:
            key_ = 0;  // another program gets the release
            break;
        default:
            break;
    }
    return false;
}

}  // namespace host
