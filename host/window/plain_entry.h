#pragma once

#include <QLineEdit>
#include <QValidator>

namespace host {

/// Makes a box one for numbers, dates or codes. Full-width characters become plain ones, whether typed or pasted, and
/// `entry_line` switches the input method off.
class plain_entry : public QValidator {
public:
    explicit plain_entry(QLineEdit& box) : QValidator{&box} {}
    State validate(QString& text, int&) const override;
};

}  // namespace host
