#pragma once

#include <QKeyEvent>
#include <QPointer>
#include <QTimer>
#include <QWindow>
#include <deque>
#include <memory>

namespace host {

/// Letters that wait until it is clear who types them, with what belongs to them: releases and Shift.
class held_letters : public QObject {
public:
    held_letters();
    bool empty() const { return keys_.empty(); }
    void add(QWindow& to, const QKeyEvent& key);
    /// Hands them on in their order. When one opens a message, the others still go where they were typed, not to what
    /// has the keyboard after the answer.
    void let_go();
    bool is_let_go(const QEvent& event) const { return &event == let_go_; }
    /// They were a code.
    QString take();

private:
    struct key {
        QPointer<QWindow> to;
        std::unique_ptr<QKeyEvent> event;
    };
    std::deque<key> keys_;
    const QEvent* let_go_ = nullptr;  ///< the one on its way
    QTimer rest_;
};

}  // namespace host
