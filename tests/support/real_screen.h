#pragma once

#include <qnamespace.h>
#include <QPoint>

/// The pointer and the keyboard of the X server that the test runs on. What they do comes to the program as in a shop:
/// through the window manager, the input method and whatever window lies on top. A call returns when the program has
/// dealt with it.
namespace real_screen {

/// Whether the test runs on an X server: the platform is xcb.
bool exists();

void click(QPoint at, Qt::MouseButton button = Qt::LeftButton, Qt::KeyboardModifiers modifiers = {}, int times = 1);
/// Moves the mouse with the left button held.
void drag(QPoint from, QPoint to);
/// Turns the wheel towards the user; away from him when `notches` is negative.
void turn_wheel(QPoint at, int notches);
/// Types characters of an English keyboard, so many milliseconds apart; '\n' is Enter.
void type(const QString& text, int apart);
void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {});

}  // namespace real_screen
