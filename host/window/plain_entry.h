#pragma once

#include <QLineEdit>
#include <QValidator>
#include <functional>

namespace host {

/// Makes a box of the toolkit one for numbers, dates or codes. Signs of full width become plain ones, whether typed or
/// pasted; what then doesn't fit is taken back, with what was selected. The box asks `switches_off` about the input
/// method.
class plain_entry : public QValidator {
public:
    using fits = std::function<bool(const QString& text)>;
    explicit plain_entry(QLineEdit& box, fits fits = {}) : QValidator{&box}, fits_{std::move(fits)} {}
    State validate(QString& text, int&) const override;

    /// Nothing is composed in such a box, nor in one for a password.
    static bool switches_off(const QLineEdit& box, Qt::InputMethodQuery query);

private:
    const fits fits_;
};

}  // namespace host
