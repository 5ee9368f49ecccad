#include "tests/support/message_recorder.h"

message_recorder::message_recorder() {
    host::set_message_box([this](const host::shown_message& message) {
        shown_.push_back(message);
        meanwhile();
        if (answers_.empty())
            return message.default_button;
        const int button = answers_.front();
        answers_.pop_front();
        return button;
    });
}

message_recorder::~message_recorder() {
    host::set_message_box({});
}

QStringList message_recorder::take() {
    QStringList texts;
    for (const auto& message : std::exchange(shown_, {})) texts += message.text;
    return texts;
}
