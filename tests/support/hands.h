#pragma once

#include "host/window/controls.h"

/// Works the program with the mouse, or with the keyboard alone.
namespace hands {

inline bool by_keyboard = false;

void go_to(const host::control& control);
void push(const host::control& button);
/// Tab leads to the chosen one of a group, arrows to the others; what they choose may pass the focus on.
void push(const host::radio_button& choice);
/// In place of what the box holds.
void type_into(const host::control& box, const QString& text);
void enter(const host::control& box, const QString& text);

}  // namespace hands
