#include "host/keys/key_clock.h"

#include <QDeadlineTimer>

namespace host {

static qint64 our_time() {
    return QDeadlineTimer::current().deadline();
}

bool key_clock::nativeEventFilter(const QByteArray& type, void* message, qintptr*) {
    // The head of the protocol's events for keys.
    struct head {
        quint8 kind, code;
        quint16 sequence;
        quint32 time;
    };
    static constexpr int key_press = 2, key_release = 3;
    if (type != "xcb_generic_event_t")
        return false;
    const auto& event = *static_cast<const head*>(message);
    const int kind = event.kind & 0x7f;
    const qint64 at = event.time;
    if (kind == key_release)
        released_[event.code] = at;
    if (kind != key_press)
        return false;

    // Every key comes late; the least late one tells how the clocks differ, as long as they don't drift apart.
    const qint64 ours = our_time(), drift = last_compared_ ? (ours - last_compared_) / 1000 + 1 : 0;
    behind_ = last_compared_ ? std::min(behind_ + drift, ours - at) : ours - at;
    last_compared_ = ours;

    const auto released = released_.find(event.code);
    const bool repeated = released != released_.end() && released->second == at;
    static constexpr std::size_t most = 100;
    if (pressed_.size() == most)
        pressed_.pop_front();
    pressed_.push_back({event.code, at, repeated});
    last_ = at;
    return false;
}

key_clock::stroke key_clock::time_of(const QKeyEvent& key) {
    if (!last_compared_) {
        // No X server below.
        last_ = key.timestamp() ? static_cast<qint64>(key.timestamp()) : our_time();
        return {last_, 0, key.isAutoRepeat()};
    }
    auto found = std::ranges::find(pressed_, key.nativeScanCode(), &press::code);
    // Some input methods make the key anew, without its code.
    if (found == pressed_.end() && !pressed_.empty() && key.nativeScanCode() == 0)
        found = std::prev(pressed_.end());
    if (found == pressed_.end())
        return {our_time() - behind_, 0, key.isAutoRepeat()};
    const auto [code, at, repeated] = *found;
    pressed_.erase(pressed_.begin(), std::next(found));
    return {at, static_cast<int>(our_time() - behind_ - at), repeated || key.isAutoRepeat()};
}

bool key_clock::expects_key() const {
    // One that an input method keeps never comes.
    static constexpr int patience = 100;
    return !pressed_.empty() && our_time() - behind_ - pressed_.back().at < patience;
}

}  // namespace host
