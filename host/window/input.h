#pragma once

#include <QObject>

#include "host/keys/composed_text.h"
#include "host/keys/hasty_strokes.h"
#include "host/keys/key_code.h"
#include "host/keys/keyboard.h"
#include "host/keys/keys_down.h"
#include "host/object/object.h"
#include "host/window/awaited_answer.h"

namespace host {

/// Sees every key and mouse event of the program before the widgets do, and drops what was pressed too hastily and what
/// goes to a window behind a message.
class input : public QObject {
public:
    static input& state();
    const keys_down& down() const { return down_; }
    /// Notes a key that nobody has taken.
    void pass_over(const QKeyEvent& key) { hasty_.pass_over(key, running_.at); }
    /// Types the key whose event is running again, into the box that has the keyboard now.
    void type_again();
    /// Presses Tab, or another key that leads from box to box, where the keyboard is. An Enter whose script does that
    /// has only moved on.
    void move_on(Qt::Key key);
    /// The Enter whose event is running has done what this key does, and no more.
    void moved_on(Qt::Key like) { hasty_.moved_on(like); }
    /// Whether a dialog is there that has not got the keyboard yet.
    bool dialog_comes() const;
    /// Shows a message and returns when it is answered.
    void wait_for_answer(QDialog& message);

    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    input();
    /// Hands a key to a widget as if it had been pressed; the key whose event is running stays what it was.
    void press(QWidget* widget, Qt::Key key, const QString& text = {});
    /// Whether a pressed key goes no further.
    bool keep_key(QWindow& screen, const QKeyEvent& key);
    /// The same of what an input method has composed, or still composes.
    bool keep_composed(const QInputMethodEvent& text);
    /// What the screen's windows are told before any widget; true for what goes no further.
    bool keep_from(QWindow& screen, QEvent& event);

    keyboard keyboard_;
    composed_text composed_;
    hasty_strokes hasty_;
    awaited_answer answer_;
    keys_down down_;

    keyboard::stroke running_;                    ///< whose event the widgets are told
    ref<object> pressed_in_, pressed_before_in_;  ///< the windows or pages where the last two presses were
};

}  // namespace host
