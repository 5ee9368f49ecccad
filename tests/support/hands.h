#pragma once

#include "host/window/controls.h"

/// Works the program with the mouse, or with the keyboard alone.
namespace hands {

inline bool by_keyboard = false;

void go_to(const host::control& control);
void push(const host::control& button);
/// By keyboard, Tab leads to the checked button of a group and the arrow keys to the others, whose scripts may move the
/// focus.
void push(const host::radio_button& choice);
/// Types into a box, in place of its text.
void type_into(const host::control& box, const QString& text);
void enter(const host::control& box, const QString& text);

}  // namespace hands
