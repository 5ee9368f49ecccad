#pragma once

#include <QStringList>
#include <QTimer>

#include "host/keys/code_rhythm.h"
#include "host/keys/composed_text.h"
#include "host/keys/hasty_strokes.h"
#include "host/keys/held_letters.h"
#include "host/keys/key_code.h"
#include "host/keys/keyboard.h"
#include "host/keys/keys_down.h"
#include "host/object/object.h"
#include "host/window/awaited_answer.h"

namespace host {

/// Sees every key and mouse event of the program before the widgets do, and asks those who know: whether a scanner or a
/// hand types, what was struck too hastily, what a message shuts.
///
/// Letters wait here until it is clear who typed them. A scanner's code becomes `scanned` of the window in use, and no
/// widget sees anything of it; what a person has typed goes on, too soon for him to notice. Where passwords are typed
/// nothing waits, and a code is known by its end.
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
    /// Shows a message and returns when it is answered. What is scanned comes after it.
    void wait_for_answer(QDialog& message);

    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    input();
    /// Hands a key to a widget as if it had been pressed; the key whose event is running stays what it was.
    void press(QWidget* widget, Qt::Key key, const QString& text = {});
    /// Listens for codes; true when this key has ended one.
    bool hear(const keyboard::stroke& key);
    /// The same in a box for passwords, which holds the code by then.
    bool hear_in_password(const keyboard::stroke& key);
    /// What was typed is no code.
    void let_go();
    /// Whether a pressed key goes no further.
    bool keep_key(QWindow& screen, const QKeyEvent& key);
    /// The same of what an input method has composed, or still composes.
    bool keep_composed(QObject& box, const QInputMethodEvent& text);
    void hand_over_codes();
    /// What the screen's windows are told before any widget; true for what goes no further.
    bool keep_from(QWindow& screen, QEvent& event);

    keyboard keyboard_;
    code_rhythm rhythm_, in_password_;
    held_letters held_;
    composed_text composed_;
    hasty_strokes hasty_;
    awaited_answer answer_;
    keys_down down_;

    keyboard::stroke running_;  ///< whose event the widgets are told
    bool undecided_ = false;    ///< who types
    QTimer patience_;
    QString letters_;
    QStringList codes_;
    QElapsedTimer since_code_;                    ///< invalid once another key was struck
    ref<object> pressed_in_, pressed_before_in_;  ///< the windows or pages where the last two presses were
};

}  // namespace host
