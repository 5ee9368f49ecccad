/*
 * Turns Qt's key and mouse events into the numbers that scripts use. The functions keep no state,
 * so their order doesn't matter. keys_down stores what key_code and types_letter return, and takes
 * 0 from key_code for no key.
 */
#include "host/keys/key_code.h"

#include <QKeyEvent>

namespace host {

int key_code(const QKeyEvent& event) {
    const int key = event.key();
    // Has to come before the plain digits, whose test the same Qt keys would pass: 5 gives 96 + 5
    // = 101 on the number pad, but 53 in the main row.
    if (event.modifiers() & Qt::KeypadModifier && key >= Qt::Key_0 && key <= Qt::Key_9)
        return 96 + key - Qt::Key_0;
    // Qt numbers these keys by their character codes, letters as capitals: A is 65 with or without
    // Shift.
    if ((key >= Qt::Key_0 && key <= Qt::Key_9) || (key >= Qt::Key_A && key <= Qt::Key_Z) || key == Qt::Key_Space)
        return key;
    // F5 gives 112 + 4 = 116.
    if (key >= Qt::Key_F1 && key <= Qt::Key_F24)
        return 112 + key - Qt::Key_F1;
    switch (key) {
        case Qt::Key_Backspace:
            return 8;
        case Qt::Key_Tab:
        // Qt reports Shift+Tab as a key of its own.
        case Qt::Key_Backtab:
            return 9;
        case Qt::Key_Return:
        case Qt::Key_Enter:
            return key_enter;
        case Qt::Key_Shift:
            return 16;
        case Qt::Key_Control:
            return 17;
        case Qt::Key_Alt:
            return 18;
        case Qt::Key_Pause:
            return 19;
        case Qt::Key_CapsLock:
            return 20;
        case Qt::Key_Escape:
            return 27;
        case Qt::Key_PageUp:
            return 33;
        case Qt::Key_PageDown:
            return 34;
        case Qt::Key_End:
            return 35;
        case Qt::Key_Home:
            return 36;
        case Qt::Key_Left:
            return 37;
        case Qt::Key_Up:
            return 38;
        case Qt::Key_Right:
            return 39;
        case Qt::Key_Down:
            return 40;
        case Qt::Key_Insert:
            return 45;
        case Qt::Key_Delete:
            return 46;
        case Qt::Key_Asterisk:
            return 106;
        case Qt::Key_Plus:
            return 107;
        case Qt::Key_Minus:
            return 109;
        case Qt::Key_Period:
            return event.modifiers() & Qt::KeypadModifier ? 110 : 190;
        case Qt::Key_Slash:
            return event.modifiers() & Qt::KeypadModifier ? 111 : 191;
        default:
            return 0;
    }
}

bool is_modifier(const QKeyEvent& event) {
    // Relies on Qt numbering Shift, Control, Meta, Alt, Caps Lock, Num Lock and Scroll Lock in a
    // row. AltGr has a number outside of it.
    return event.key() >= Qt::Key_Shift && event.key() <= Qt::Key_ScrollLock;
}

bool types_letter(const QKeyEvent& event) {
    // Enter and Backspace carry control characters as text, which isPrint turns down. The test for
    // empty text must precede the look at its first character.
    return !(event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier)) &&
           !event.text().isEmpty() && event.text()[0].isPrint();
}

unsigned long mouse_flags(Qt::MouseButtons buttons, Qt::KeyboardModifiers modifiers) {
    // Dragging with the left button and Ctrl gives 1 + 8 = 9.
    return (buttons & Qt::LeftButton ? 1UL : 0) | (buttons & Qt::RightButton ? 2UL : 0) |
           (modifiers & Qt::ShiftModifier ? 4UL : 0) | (modifiers & Qt::ControlModifier ? 8UL : 0) |
           (buttons & Qt::MiddleButton ? 16UL : 0);
}

}  // namespace host
