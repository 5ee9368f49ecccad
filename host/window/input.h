#pragma once

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QPointer>
#include <QStringList>
#include <QTimer>
#include <QWindow>

#include "host/object/object.h"

class QDialog;

namespace host {

/// Sees every key and mouse event of the program before the widgets do, and so knows what is held down and what is no
/// person's work.
///
/// Letters wait here until it is clear who typed them. A scanner's code becomes `scanned` of the window in use, and no
/// widget sees anything of it; what a person has typed goes on, too soon for him to notice.
class input : public QObject {
public:
    static input& state();
    bool is_down(int code) const;
    const QString& typed_text() const { return text_; }
    /// Notes a key that nobody has taken. A text that nobody takes comes from a scanner, which ends it with Enter: that
    /// Enter answers and presses nothing.
    void pass_over(const QKeyEvent& key);
    /// Hands a key to a widget as if it had been pressed; the key whose event is running stays what it was.
    void press(QWidget* widget, Qt::Key key);
    /// Shows a message and returns when it is answered. The other windows are shut meanwhile, and what is scanned comes
    /// after it. The toolkit's own modal windows lose the keys that still go to the window before.
    void wait_for_answer(QDialog& message);

    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    input();
    /// True for a key that waits, or has ended a code.
    bool listen(QWindow& to, const QKeyEvent& key);
    void let_go();
    void hand_over_codes();
    /// What the screen's windows are told before any widget; true for what goes no further.
    bool keep_from(QWindow& screen, QEvent& event);
    /// A message stands before it.
    bool is_shut(const QWindow& screen) const;
    /// It has only just appeared: whoever clicks or confirms means something else.
    bool is_unread(const QWindow& screen) const;
    /// Whether the key would confirm what is unread, or the same a second time.
    bool is_rash(const QWindow& screen, const QKeyEvent& key);

    int key_ = 0;
    QString text_ = "";
    bool passed_over_ = false;
    Qt::KeyboardModifiers modifiers_;
    Qt::MouseButtons buttons_;
    ref<object> pressed_in_, pressed_before_in_;  ///< the windows or pages where the last two presses were

    std::vector<std::unique_ptr<QKeyEvent>> held_;
    QPointer<QWindow> held_for_;
    const QEvent* let_go_ = nullptr;  ///< the one on its way
    QTimer pause_;
    QStringList codes_;

    QDialog* message_ = nullptr;
    const QWidget* modal_below_ = nullptr;  ///< what was open before the message
    QPointer<QWindow> newest_;
    QElapsedTimer since_newest_;
    quint64 last_enter_ = 0;
};

/// The number that scripts know a key by: 13 Enter, 9 Tab, letters and digits as their capital characters.
int key_code(const QKeyEvent& event);
/// Buttons and keys held during a mouse event: 1 left, 2 right, 4 Shift, 8 Ctrl, 16 middle.
unsigned long mouse_flags(Qt::MouseButtons buttons, Qt::KeyboardModifiers modifiers);

}  // namespace host
