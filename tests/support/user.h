#pragma once

#include <QString>
#include <QTimer>
#include <functional>
#include <memory>

#include "host/window/control.h"

/// Works the program as a person does: through the widgets of open windows. What was posted has run when a call
/// returns. Only `scan` and `press_timed` send keys to the QWindow, as the window system does: `host/window/input`
/// drops those that come too early. A click on a control that another one covers fails the row of the test.
///
/// On the platform xcb clicks and keys go through the X server instead, and only what is visible there can be clicked.
///
/// A click that opens a response window returns after it has closed. Say beforehand what is to be done in it:
///
///     const auto then = user::in_next_window([] { user::click(host::the<w_syqt_syjz>()->cb_ok); });
///     user::click(desk.cb_settle);
namespace user {

void click(const host::control& control);
/// At a place in units, relative to the control.
void click(const host::control& control, int x, int y, Qt::KeyboardModifiers modifiers = {});
void double_click(const host::control& control, int x, int y);
void right_click(const host::control& control, int x, int y);
/// Clicks what is no control: an entry of a list that has dropped down, or a part of a calendar.
void click(QWidget& widget, QPoint at);
/// Clicks an entry of the list or menu that has dropped down.
void choose(const QString& entry);
/// Presses the mouse at one place of the screen, moves it to another one and releases it there.
void drag(QPoint from, QPoint to);
/// Answers a message with the button that Enter presses.
void answer();
/// Turns the wheel towards the user; away from him when `notches` is negative.
void turn_wheel(QWidget& widget, QPoint at, int notches);

/// How many milliseconds a key and a click take on a real screen: 5, as a machine does, unless set.
void set_pace(int milliseconds);
/// Waits until the window that has the keyboard can have been read: the program ignores earlier presses of a button,
/// and an earlier Enter. Those of this user wait by themselves.
void read_window();
/// Does this work in the next dialog or message that comes to the front, as soon as it is visible. Waits for one as
/// long as the returned timer exists.
[[nodiscard]] std::unique_ptr<QTimer> in_next_window(const std::function<void()>& work);

/// Types into the control that has the focus.
void type(const QString& text);
/// Types into a box, in place of its text.
void type_into(const host::control& box, const QString& text);
/// The same two, followed by Enter.
void enter(const QString& text);
void enter(const host::control& box, const QString& text);
/// Pastes in place of the text of the control that has the focus. Anything can be pasted, line ends and control
/// characters too.
void paste(const QString& text);
void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {});

/// Types a code as a scanner does: at once, and with Enter.
void scan(const QString& code);
/// Presses a key in the active window, so many milliseconds `later` than the one before, by its time stamp.
void press_timed(Qt::Key key, int later, const QString& text = {}, bool held = false);
/// Presses one key after the other, '\n' for Enter, also in the dialogs that they open. By their time stamps they are
/// so many milliseconds `apart`. `then` may look at these dialogs, and has to close them.
void press_timed(const QString& keys, int apart, const std::function<void()>& then);

}  // namespace user
