#pragma once

#include <QLineEdit>
#include <QValidator>

namespace host {

/// Makes a box one for numbers, dates or codes. Signs of full width become plain ones, whether typed or pasted.
/// `entry_line` composes nothing there.
class plain_entry : public QValidator {
public:
    explicit plain_entry(QLineEdit& box) : QValidator{&box} {}
    State validate(QString& text, int&) const override;
};

}  // namespace host
