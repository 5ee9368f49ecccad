#include "host/keys/keyboard.h"

#include <linux/input-event-codes.h>
#include <xcb/xcb.h>

#include <QGuiApplication>
#include <QWindow>

#include "host/keys/x_server.h"

namespace host {

bool is_behind_dialog(const QWindow& window) {
    const auto* dialog = QGuiApplication::modalWindow();
    return dialog && dialog->isVisible() && &window != dialog && window.type() != Qt::Popup &&
           !dialog->isAncestorOf(&window);
}

static bool same(const xcb_key_press_event_t& one, const xcb_key_press_event_t& other) {
    return one.detail == other.detail && one.time == other.time;
}

/// What has to be held with a key so that the number pad works as with Num Lock, which is off after most starts of
/// Linux: a figure that is typed there would move the cursor, and the Enter behind it confirm something else.
static quint16 held_with(const xcb_key_press_event_t& key) {
    constexpr int from_kernel = 8;  // X servers number the keys from 8 on
    const int code = key.detail - from_kernel;
    if (code < KEY_KP7 || code > KEY_KPDOT)
        return key.state;
    // Keys without an arrow type with Shift, too: it is often released too late after a capital letter, and with Insert
    // it would paste.
    const bool has_arrow = code != KEY_KP0 && code != KEY_KP5 && code != KEY_KPDOT;
    constexpr int num_lock = XCB_MOD_MASK_2;
    return static_cast<quint16>((has_arrow ? key.state : key.state & ~XCB_MOD_MASK_SHIFT) | num_lock);
}

/// Null when the window is another program's, or has closed.
static const QWindow* window_with(xcb_window_t id) {
    const auto all = QGuiApplication::topLevelWindows();
    const auto found =
        std::ranges::find_if(all, [id](const QWindow* one) { return one->handle() && one->winId() == id; });
    return found == all.end() ? nullptr : *found;
}

/// The window that the keyboard is for when the X server gives it to this one: the dialog in front of it, if one is
/// open.
static xcb_window_t in_front_of(xcb_window_t id) {
    const auto* window = window_with(id);
    return window && is_behind_dialog(*window) ? static_cast<xcb_window_t>(QGuiApplication::modalWindow()->winId())
                                               : id;
}

keyboard::keyboard() {
    next_.setSingleShot(true);
    next_.callOnTimeout([this] { go_on(); });
}

bool keyboard::nativeEventFilter(const QByteArray& type, void* message, qintptr*) {
    if (type != "xcb_generic_event_t")
        return false;
    auto& key = *static_cast<xcb_key_press_event_t*>(message);
    const int kind = key.response_type & 0x7f;
    if (kind == XCB_GE_GENERIC)  // a click, maybe
        go_on_later();
    if (kind == XCB_FOCUS_IN) {
        // At a click behind a dialog Qt has the X server give the keyboard to that window, and then only asks the
        // window manager to take it back. KWin doesn't, and the others are too late when the dialog closes.
        const auto window = static_cast<const xcb_focus_in_event_t*>(message)->event;
        if (const auto dialog = in_front_of(window); dialog != window && x_focus() == window)
            xcb_set_input_focus(x_server(), XCB_INPUT_FOCUS_PARENT, dialog, XCB_CURRENT_TIME);
    }
    if (kind == XCB_CLIENT_MESSAGE) {
        // The copy of Qt's own request to activate a window, which Qt takes for the answer. When that window closes
        // before the window manager has answered, no window would get keys any more.
        static const auto request = x_atom("_NET_ACTIVE_WINDOW");
        return static_cast<const xcb_client_message_event_t*>(message)->type == request;
    }
    if (kind != XCB_KEY_PRESS && kind != XCB_KEY_RELEASE)
        return false;

    key.event = in_front_of(key.event);
    const bool returns = sent_ && key.response_type & 0x80 && same(key, sent_->key);
    const auto held = held_with(key);
    const bool waits =
        dialog_opens() ||
        (!returns && (held != key.state || next_.isActive() || !waiting_.empty() || sent_ || finger_taps()));
    auto now = returns ? *std::exchange(sent_, {}) : entry{key, kind == XCB_KEY_PRESS && same(key, released_)};
    now.key.state = held;
    if (!returns && kind == XCB_KEY_RELEASE)
        released_ = key;
    if (waits)
        waiting_.insert(returns ? waiting_.begin() : waiting_.end(), now);
    else if (kind == XCB_KEY_PRESS)
        last_ = now;
    go_on_later();
    return waits;
}

void keyboard::go_on_later() {
    if (!next_.isActive())
        next_.start(0);
}

void keyboard::go_on() {
    if (waiting_.empty() || sent_)
        return;
    if (finger_taps())
        return next_.start(5);
    const auto first = waiting_.front();
    if (dialog_opens() || (!first.click && !send(first.key))) {
        for (auto& one : waiting_) one.early = true;
        // After 3 seconds they are dropped: a dialog that was minimized, say, must not get old keys when it comes back.
        if (++tries_ % 600 == 0)
            waiting_.clear();
        return next_.start(5);
    }
    tries_ = 0;
    waiting_.pop_front();
    if (!first.click)
        return void(sent_ = first);
    go_on_later();
    runs_click_ = true;
    first.click();
    runs_click_ = false;
}

bool keyboard::run_behind(quint32 time, std::function<void()> click) {
    const auto place = std::ranges::find_if(
        waiting_, [time](const entry& one) { return static_cast<qint32>(one.key.time - time) > 0; });
    if (std::exchange(runs_click_, false) || (place == waiting_.begin() && !sent_))
        return false;
    waiting_.insert(place, {.key = {.time = time}, .click = std::move(click)});
    return true;
}

void keyboard::comes_to_front(const QWindow& window) {
    const auto* has_it = x_server() ? window_with(x_focus()) : nullptr;
    if (!has_it || (has_it != &window && has_it->transientParent() != &window))
        return;
    const auto id = static_cast<xcb_window_t>(window.winId());
    xcb_set_input_focus(x_server(), XCB_INPUT_FOCUS_PARENT, id, XCB_CURRENT_TIME);
    // Qt has ignored it if this window got the keyboard while the dialog was open.
    const xcb_raw_generic_event_t focus_in{.response_type = XCB_FOCUS_IN, .pad = {id}};
    xcb_send_event(x_server(), 0, id, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<const char*>(&focus_in));
    xcb_flush(x_server());
}

bool keyboard::press_again() {
    if (last_.key.detail == 0 || last_.again)
        return false;
    waiting_.push_front(last_);
    waiting_.front().again = true;
    go_on_later();
    return true;
}

bool keyboard::send(xcb_key_press_event_t key) {
    auto* to = QGuiApplication::focusWindow();
    if (!to)
        return false;
    key.event = static_cast<xcb_window_t>(to->winId());
    xcb_send_event(x_server(), 0, key.event, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<const char*>(&key));
    xcb_flush(x_server());
    return true;
}

}  // namespace host
