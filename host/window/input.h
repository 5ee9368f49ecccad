#pragma once

#include <QObject>

#include "host/object/object.h"

class QKeyEvent;

namespace host {

class window;

/// Sees every key and mouse event of the program before the widgets do, and so knows what is held down.
class input : public QObject {
public:
    static input& state();
    bool is_down(int code) const;
    const QString& typed_text() const { return text_; }
    const QString& scanned_text() const { return scanned_; }
    /// Notes a key that nobody has taken. A text that nobody takes comes from a scanner, which ends it with Enter: that
    /// Enter answers and presses nothing.
    void pass_over(const QKeyEvent& key);
    /// Hands a key to a widget as if it had been pressed; the key whose event is running stays what it was.
    void press(QWidget* widget, Qt::Key key);

    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    input();
    void listen(const QKeyEvent& key);
    int key_ = 0, pressed_key_ = 0;
    QString text_ = "", fast_ = "", scanned_ = "";
    quint64 last_press_ = 0;
    bool passed_over_ = false;
    Qt::KeyboardModifiers modifiers_;
    Qt::MouseButtons buttons_;
    ref<window> pressed_in_, pressed_before_in_;  ///< where the last two presses were
};

/// The number that scripts know a key by: 13 Enter, 9 Tab, letters and digits as their capital characters.
int key_code(const QKeyEvent& event);
/// Buttons and keys held during a mouse event: 1 left, 2 right, 4 Shift, 8 Ctrl, 16 middle.
unsigned long mouse_flags(Qt::MouseButtons buttons, Qt::KeyboardModifiers modifiers);

}  // namespace host
