#pragma once

#include <Qt>

namespace host {

class container;
class control;
class window;

/// Which control has the focus, as scripts know it. Qt's own focus changes later, when the window system reports it,
/// and only in the active window; this one changes at once, with its events, and stays where it is under a message box.
struct focus {
    static control* current();
    static bool is_in(const window& window);
    /// Gives the control Qt's focus, too, and runs losefocus and getfocus.
    static void give(control& to, Qt::FocusReason reason);
    /// Moves the focus to the window itself; runs losefocus of the control that had it. What is typed then goes to no
    /// box.
    static void take_away(window& in);
    /// To be called when a control ends; raises no events.
    static void forget(const control& gone);
    /// Moves the focus to the next control in tab order, or to the one before; false when the window has none.
    static bool step(window& in, bool forward);
    /// Moves the focus to the control of this window that had it last, else to the first in tab order.
    static void enter(window& in);

private:
    friend void prepare_qt();
    static void follow_qt();
    static void move_to(control* to);
};

}  // namespace host
