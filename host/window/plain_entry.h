#pragma once

#include <QLineEdit>
#include <QRegularExpression>
#include <QValidator>

namespace host {

/// The property of a box that turns typed letters into capitals.
constexpr const char* capitals = "capitals";

/// Makes a box one for numbers, dates or codes. Full-width characters become plain ones, whether typed or pasted, and
/// `entry_line` switches the input method off.
class plain_entry : public QValidator {
public:
    /// Takes only what fits the pattern, if there is one.
    explicit plain_entry(QLineEdit& box, const QString& pattern = {})
        : QValidator{&box}, pattern_{pattern.isEmpty() ? pattern : QRegularExpression::anchoredPattern(pattern)} {}
    State validate(QString& text, int&) const override;

private:
    QRegularExpression pattern_;
};

}  // namespace host
