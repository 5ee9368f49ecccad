#include "host/keys/keyboard.h"

#include <xcb/xcb.h>

#include <QDeadlineTimer>
#include <QGuiApplication>
#include <cstring>

#include "host/keys/key_code.h"
#include "host/keys/times.h"

namespace host {
namespace {

qint64 our_time() {
    return QDeadlineTimer::current().deadline();
}

xcb_connection_t* x_server() {
    const auto* x = qApp->nativeInterface<QNativeInterface::QX11Application>();
    return x ? x->connection() : nullptr;
}

bool is_modifier(int key) {
    static constexpr std::array keys{Qt::Key_Shift, Qt::Key_Control, Qt::Key_Alt, Qt::Key_Meta, Qt::Key_CapsLock};
    return std::ranges::find(keys, key) != keys.end();
}

}  // namespace

keyboard::keyboard() {
    rest_.setSingleShot(true);
    rest_.callOnTimeout([this] { hand_on(); });
}

bool keyboard::nativeEventFilter(const QByteArray& type, void* message, qintptr*) {
    if (type != "xcb_generic_event_t")
        return false;
    const auto& event = *static_cast<const xcb_key_press_event_t*>(message);
    const int kind = event.response_type & 0x7f;
    if (kind == XCB_KEY_RELEASE) {
        released_[event.detail] = event.time;
        note({event.detail, {.at = event.time}, true});
    }
    if (kind != XCB_KEY_PRESS)
        return false;
    below_ = true;
    const auto sent = std::ranges::find_if(sent_, [&](const change& one) {
        return event.response_type & 0x80 && one.code == event.detail && one.key.at == event.time;
    });
    if (sent != sent_.end()) {
        note(*sent);
        sent_.erase(sent_.begin(), std::next(sent));
        return false;
    }
    const auto now = read(message);
    // A key that has not come back within a second had no window any more.
    if (!sent_.empty() && now.at - sent_.back().key.at >= 1000)
        sent_.clear();
    const bool goes_round = keeps(now) || (!sent_.empty() && strike_again(now));
    if (!goes_round)
        note({event.detail, now});
    return goes_round;
}

bool keyboard::enter_comes() const {
    return std::ranges::any_of(sent_, [](const change& one) { return one.key.enter; }) ||
           (std::ranges::any_of(under_way_, [](const change& one) { return !one.release && one.key.enter; }) &&
            since_enter_.elapsed() < times::on_its_way);
}

bool keyboard::keeps(const stroke& key) {
    if (key.modifier || (kept_.empty() && !enter_comes() && !dialog_comes()))
        return false;
    kept_.push_back(key);
    if (!rest_.isActive())
        rest_.start(0);
    return true;
}

void keyboard::hand_on() {
    if ((enter_comes() || dialog_comes()) && our_time() - behind_ - kept_.front().at < times::coming)
        return rest_.start(5);
    for (bool more = true; more && !kept_.empty();) {
        const auto key = kept_.front();
        kept_.pop_front();
        strike_again(key);
        more = !key.enter;
    }
    if (!kept_.empty())
        rest_.start(0);
}

void keyboard::note(const change& one) {
    if (one.key.enter)
        since_enter_.start();
    static constexpr std::size_t most = 400;
    if (under_way_.size() == most)
        under_way_.pop_front();
    under_way_.push_back(one);
}

std::optional<keyboard::stroke> keyboard::arrive(const QKeyEvent& key) {
    const bool release = key.type() == QEvent::KeyRelease, enter = key_code(key) == key_enter;
    const auto at = static_cast<qint64>(key.timestamp());
    auto found = std::ranges::find_if(under_way_, [&](const change& one) {
        return one.release == release && one.code == key.nativeScanCode() && (at == 0 || one.key.at == at);
    });
    // Some input methods make an Enter anew, without its code.
    if (found == under_way_.end() && key.nativeScanCode() == 0 && enter)
        found = std::ranges::find_if(under_way_, [](const change& one) { return one.key.enter; });
    if (found == under_way_.end())
        return {};
    const auto arrived = found->key;
    under_way_.erase(under_way_.begin(), std::next(found));
    return arrived;
}

keyboard::stroke keyboard::read(const void* message) {
    const auto& event = *static_cast<const xcb_key_press_event_t*>(message);
    const qint64 at = event.time;

    // Every key comes late; the least late one tells how the clocks differ, as long as they don't drift apart.
    const qint64 ours = our_time(), difference = ours - at;
    behind_ = last_compared_ ? std::min(behind_ + (ours - last_compared_) / 1000 + 1, difference) : difference;
    last_compared_ = ours;

    stroke key{.at = at};
    const auto sign = this->sign(event.detail, event.state);
    key.enter = sign == 0xff0d || sign == 0xff8d;
    key.modifier = (sign >= 0xffe1 && sign <= 0xffee) || sign == 0xff7f || (sign >= 0xfe01 && sign <= 0xfe13);
    const bool shortcut = event.state & (XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1 | XCB_MOD_MASK_4);
    if (const bool keypad = sign >= 0xffaa && sign <= 0xffb9; !shortcut && (keypad || (sign >= 0x20 && sign <= 0x7e)))
        key.text = QChar{static_cast<char16_t>(keypad ? sign & 0x7f : sign)};
    const auto released = released_.find(event.detail);
    key.repeated = released != released_.end() && released->second == at;
    std::memcpy(key.event.data(), &event, sizeof key.event);
    return key;
}

quint32 keyboard::sign(quint32 code, quint32 state) {
    auto* server = x_server();
    const auto first = xcb_get_setup(server)->min_keycode, last = xcb_get_setup(server)->max_keycode;
    // Input methods may bring a layout of their own.
    static constexpr int fresh = 10'000;  // milliseconds
    if (const auto now = our_time(); signs_.empty() || now - signs_read_ > fresh) {
        signs_read_ = now;
        signs_.assign(256, {});
        const auto request = xcb_get_keyboard_mapping(server, first, static_cast<quint8>(last - first + 1));
        if (auto* reply = xcb_get_keyboard_mapping_reply(server, request, nullptr)) {
            const auto* signs = xcb_get_keyboard_mapping_keysyms(reply);
            const int each = reply->keysyms_per_keycode;
            for (int one = first; each >= 2 && one <= last; ++one, signs += each)
                signs_[static_cast<std::size_t>(one)] = {signs[0], signs[1] ? signs[1] : signs[0]};
            std::free(reply);
        }
    }
    const auto [alone, shifted] = signs_[code];
    const bool keypad = shifted >= 0xffaa && shifted <= 0xffb9, locked = keypad && state & XCB_MOD_MASK_2;
    return static_cast<bool>(state & XCB_MOD_MASK_SHIFT) != locked ? shifted : alone;
}

void keyboard::send(const std::array<quint32, 8>& event) {
    xcb_key_press_event_t key;
    std::memcpy(&key, event.data(), sizeof key);
    xcb_send_event(x_server(), 0, key.event, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<const char*>(&key));
    xcb_flush(x_server());
}

bool keyboard::strike_again(const stroke& key) {
    xcb_key_press_event_t event;
    std::memcpy(&event, key.event.data(), sizeof event);
    if (!event.event || key.again)
        return false;
    sent_.push_back({event.detail, key});
    sent_.back().key.again = true;
    send(key.event);
    return true;
}

keyboard::stroke keyboard::come_through(const QKeyEvent& key) {
    const bool pressed = key.type() == QEvent::KeyPress, modifier = is_modifier(key.key());
    if (!below_)
        return {.at = key.timestamp() ? static_cast<qint64>(key.timestamp()) : our_time(),
                .text = types_letter(key) ? key.text() : "",
                .enter = key_code(key) == key_enter,
                .modifier = modifier,
                .repeated = key.isAutoRepeat()};
    const auto arrived = arrive(key);
    if (!pressed || !arrived)
        return {.at = our_time() - behind_, .modifier = modifier};
    auto stroke = *arrived;
    stroke.late = static_cast<int>(our_time() - behind_ - stroke.at);
    return stroke;
}

}  // namespace host
