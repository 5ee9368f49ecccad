#pragma once

#include <QStringList>
#include <deque>

#include "host/window/application.h"

/// Answers message boxes while it lives, and keeps what they said. The error of a script is one of them.
class message_recorder {
public:
    message_recorder();
    ~message_recorder();
    message_recorder(const message_recorder&) = delete;
    message_recorder& operator=(const message_recorder&) = delete;

    /// The buttons to press in the next boxes, counted from 1. Boxes after these get their default button.
    void answer(std::initializer_list<int> buttons) { answers_ = buttons; }
    /// What happens while a box is open.
    std::function<void()> meanwhile = [] {};
    const std::vector<host::shown_message>& shown() const { return shown_; }
    /// The texts of all boxes since the last call.
    QStringList take();

private:
    std::deque<int> answers_;
    std::vector<host::shown_message> shown_;
};
