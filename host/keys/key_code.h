#pragma once

#include <qnamespace.h>

class QKeyEvent;

namespace host {

inline constexpr int key_enter = 13, key_escape = 27, arrow_left = 37, arrow_up = 38, arrow_right = 39, arrow_down = 40;

/// The number that scripts know a key by: 13 Enter, 9 Tab, letters and digits as their capital characters.
int key_code(const QKeyEvent& event);
/// Whether the key is only held with others, or switches them, as Shift and Num Lock do.
bool is_modifier(const QKeyEvent& event);
/// Whether the key types a character; shortcuts don't.
bool types_letter(const QKeyEvent& event);
/// Buttons and keys held during a mouse event: 1 left, 2 right, 4 Shift, 8 Ctrl, 16 middle.
unsigned long mouse_flags(Qt::MouseButtons buttons, Qt::KeyboardModifiers modifiers);

}  // namespace host
