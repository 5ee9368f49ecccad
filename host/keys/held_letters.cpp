#include "host/keys/held_letters.h"

#include <QCoreApplication>

namespace host {

held_letters::held_letters() {
    rest_.setSingleShot(true);
    rest_.callOnTimeout(this, &held_letters::let_go);
}

void held_letters::add(QWindow& to, const QKeyEvent& key) {
    keys_.push_back({&to, std::unique_ptr<QKeyEvent>{key.clone()}});
}

void held_letters::let_go() {
    while (!keys_.empty()) {
        const auto next = std::move(keys_.front());
        keys_.pop_front();
        // For the event loop of a message.
        if (!keys_.empty())
            rest_.start(0);
        const auto* before = std::exchange(let_go_, next.event.get());
        if (next.to)
            QCoreApplication::sendEvent(next.to, next.event.get());
        let_go_ = before;
    }
    rest_.stop();
}

QString held_letters::take() {
    QString text = "";
    for (const auto& one : std::exchange(keys_, {}))
        if (one.event->type() == QEvent::KeyPress)
            text += one.event->text();
    return text;
}

}  // namespace host
