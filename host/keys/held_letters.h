#pragma once

#include <QEvent>
#include <QPointer>
#include <QTimer>
#include <deque>
#include <memory>

#include "host/keys/keyboard.h"

namespace host {

/// What was typed and composed, while it is not clear yet who types.
class held_letters : public QObject {
public:
    held_letters();
    bool empty() const { return events_.empty(); }
    /// An event for a window or a box, and the key that it comes from.
    void add(QObject& to, const QEvent& event, const keyboard::stroke& key);
    /// Hands them on in their order. When one opens a message, the others still go where they were typed, not to what
    /// has the keyboard after the answer.
    void let_go();
    /// The key of an event that is on its way again; null for others.
    const keyboard::stroke* key_of(const QEvent& event) const;
    /// Those from this key on were a code.
    void drop_from(long number);

private:
    struct held {
        QPointer<QObject> to;
        std::unique_ptr<QEvent> event;
        keyboard::stroke key;
    };
    std::deque<held> events_;
    const held* on_its_way_ = nullptr;
    QTimer rest_;
};

}  // namespace host
