#pragma once

#include <QString>
#include <QTimer>
#include <functional>
#include <memory>

#include "host/window/control.h"

/// Works the program as a person does: through the widgets of open windows. What was posted has run when a call
/// returns. Only `scan` and `press_timed` begin where the screen's keys come in, and so meet what is done there about
/// hasty hands. A click on a control that another one covers ends the test.
///
/// On the platform xcb clicks and keys go through the X server instead, and only what is seen there can be reached.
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
/// On what is no control: an entry of a list that has dropped down, or a part of a calendar.
void click(QWidget& widget, QPoint at);
/// An entry of the list or menu that has dropped down.
void choose(const QString& entry);
/// Answers a message with the button that Enter presses.
void answer();
/// Towards the user, or away from him when it's negative.
void turn_wheel(QWidget& widget, QPoint at, int notches);

/// How many milliseconds a key and a click take on a real screen: 5, as a machine does, unless set.
void set_pace(int milliseconds);
/// Does this in the next dialog or message that comes to the front, as soon as it can be seen. Waits for one as long as
/// what it gives is kept.
[[nodiscard]] std::unique_ptr<QTimer> in_next_window(const std::function<void()>& work);

/// Into the control that has the focus.
void type(const QString& text);
/// In place of what the box holds.
void type_into(const host::control& box, const QString& text);
/// The same two, and Enter.
void enter(const QString& text);
void enter(const host::control& box, const QString& text);
/// In place of what the control with the focus holds. Anything can be pasted, line ends and control characters too.
void paste(const QString& text);
void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {});

/// Types it as a scanner does: at once, and with Enter.
void scan(const QString& code);
/// A key on its way to the window that the screen has in front, so long after the one before.
void press_timed(Qt::Key key, int later, const QString& text = {}, bool held = false);
/// One key after the other, '\n' for Enter, all so many milliseconds apart: also in the dialogs that they open. Then
/// does the rest, where it may look at these and has to close them.
void press_timed(const QString& keys, int apart, const std::function<void()>& then);

}  // namespace user
