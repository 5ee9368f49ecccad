#pragma once

#include <QLineEdit>
#include <QValidator>
#include <functional>

namespace host {

/// Makes a box one for numbers, dates or codes. Signs of full width become plain ones, whether typed or pasted; what
/// then doesn't fit is taken back, with what was selected. `entry_line` composes nothing there.
class plain_entry : public QValidator {
public:
    using fits = std::function<bool(const QString& text)>;
    explicit plain_entry(QLineEdit& box, fits fits = {}) : QValidator{&box}, fits_{std::move(fits)} {}
    State validate(QString& text, int&) const override;

private:
    const fits fits_;
};

}  // namespace host
