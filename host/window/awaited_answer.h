#pragma once

#include <QDialog>
#include <QWindow>

namespace host {

/// The message that waits for its answer. The other windows are shut meanwhile. The toolkit's own modal windows lose
/// the keys that still go to the window before.
class awaited_answer {
public:
    void wait_for(QDialog& message);
    bool pending() const { return message_; }
    bool shuts(const QWindow& screen) const;
    /// The screen may have put the message behind, and only a window manager gives it the keyboard.
    void come_forward();

private:
    QDialog* message_ = nullptr;
    const QWidget* modal_below_ = nullptr;  ///< what was open before the message
};

}  // namespace host
