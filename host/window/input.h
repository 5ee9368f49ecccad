#pragma once

#include <QObject>

#include "host/keys/composed_text.h"
#include "host/keys/hasty_presses.h"
#include "host/keys/key_code.h"
#include "host/keys/keyboard.h"
#include "host/object/object.h"
#include "host/window/finger.h"

namespace host {

/// Sees every key, mouse event and touch of the program before the widgets do, and drops what was pressed too hastily.
class input : public QObject {
public:
    static input& state();
    /// Whether a key is held, such as the one whose event is running.
    bool holds(int code) const;
    /// The text of the key whose event is running; "" for a key that types nothing.
    const QString& text() const { return text_; }
    /// Notes a key that no window and no box has taken.
    void note_ignored(const QKeyEvent& key) { hasty_.note_ignored(key); }
    /// Types the key whose event is running again, into the box that has the keyboard now.
    void type_again();
    /// Presses Tab, or another key that moves the focus, in the control that has it. An Enter whose script calls this
    /// counts as one that has only moved the focus.
    void move_on(Qt::Key key);
    /// Notes that the Enter whose event is running has only moved the focus, as this key does.
    void moved_on(Qt::Key like) { hasty_.moved_on(like); }
    /// A message has closed over this window, which gets the keyboard back, and is told of text that went to the
    /// message.
    void come_back(QWidget& window);

    /// Whether a dialog has opened that hasn't got the keyboard yet.
    static bool dialog_opens();

    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    input();
    /// Hands a key to a widget as if it had been pressed; the key whose event is running stays what it was.
    void press(QWidget* widget, Qt::Key key, const QString& text = {});
    /// Says that a text has gone nowhere, once its Enter has ended it and no message is open.
    void report_lost_text();
    /// Whether a pressed key goes no further.
    bool keep_key(QWindow& window, const QKeyEvent& key);
    /// The same for the text of an input method, finished or not.
    bool keep_composed(const QInputMethodEvent& text);
    bool keep_click(QWindow& window, const QMouseEvent& click);
    /// Whether this release would do what nobody means: paste, or choose from the menu that its own press has opened.
    bool keep_release(const QWidget& widget, const QMouseEvent& release) const;
    /// Sees the events of each QWindow, which come before those of the widgets. True when an event goes no further.
    bool keep_from(QWindow& window, QEvent& event);

    keyboard keyboard_;
    composed_text composed_;
    hasty_presses hasty_;
    finger finger_;

    int key_ = 0;  ///< held, or 0
    QString text_ = "";
    Qt::KeyboardModifiers modifiers_;
    bool menu_pressed_ = false;                   ///< whether a menu got the last press of the mouse
    ref<object> pressed_in_, pressed_before_in_;  ///< the windows or tab pages of the last two presses of the mouse
    bool closes_menu_ = false, before_closed_menu_ = false;  ///< whether these two went to a menu or list that was open
};

}  // namespace host
