#include "host/keys/held_letters.h"

#include <QCoreApplication>

namespace host {

held_letters::held_letters() {
    rest_.setSingleShot(true);
    rest_.callOnTimeout(this, &held_letters::let_go);
}

void held_letters::add(QObject& to, const QEvent& event, const keyboard::stroke& key) {
    events_.push_back({&to, std::unique_ptr<QEvent>{event.clone()}, key});
}

void held_letters::let_go() {
    while (!events_.empty()) {
        const auto next = std::move(events_.front());
        events_.pop_front();
        // For the event loop of a message.
        if (!events_.empty())
            rest_.start(0);
        const auto* before = std::exchange(on_its_way_, &next);
        if (next.to)
            QCoreApplication::sendEvent(next.to, next.event.get());
        on_its_way_ = before;
    }
    rest_.stop();
}

const keyboard::stroke* held_letters::key_of(const QEvent& event) const {
    return on_its_way_ && on_its_way_->event.get() == &event ? &on_its_way_->key : nullptr;
}

void held_letters::drop_from(long number) {
    std::erase_if(events_, [&](const held& one) { return one.key.number >= number; });
}

}  // namespace host
