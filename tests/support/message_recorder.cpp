/*
 * Puts itself in the place of the message box for as long as it lives; script errors are sent
 * through the same box, so they are recorded and answered alike.
 */
#include "tests/support/message_recorder.h"

#include "host/object/object.h"

message_recorder::message_recorder() {
    host::set_message_box([this](const host::shown_message& message) {
        shown_.push_back(message);
        // Runs after the message is kept and before its answer is chosen, so it can still call
        // answer() for this box.
        meanwhile();
        if (answers_.empty())
            return message.default_button;
        const int button = answers_.front();
        answers_.pop_front();
        return button;
    });
    host::set_error_report([](const QString& text) { host::message_box("程序错误", text); });
}

message_recorder::~message_recorder() {
    host::set_error_report({});
    host::set_message_box({});
}

QStringList message_recorder::take() {
    QStringList texts;
    for (const auto& message : std::exchange(shown_, {})) texts += message.text;
    return texts;
}
