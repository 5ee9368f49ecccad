#pragma once

#include <Qt>

namespace host {

class container;
class control;
class window;

/// Which control has the focus, as scripts know it. The toolkit's own focus follows what the screen does, later and
/// only in the active window; this one changes at once, with its events, and stays where it is under a message box.
struct focus {
    static control* current();
    static bool is_in(const window& window);
    /// Gives the control the toolkit's focus and runs losefocus and getfocus.
    static void give(control& to, Qt::FocusReason reason);
    /// The window itself has it; runs losefocus of the control that had it.
    static void take_away(window& in);
    /// A locked entry was clicked: the same, and what is typed was meant for that entry, so nobody takes it.
    static void lock_out(window& in);
    static bool locked_out();
    /// The control has gone: no events.
    static void forget(const control& gone);
    /// The next control in tab order after the current one; false when the window has none.
    static bool step(window& in, bool forward);
    /// The control that had it last, else the first in tab order.
    static void enter(window& in);

private:
    friend void prepare_qt();
    static void follow_qt();
    static void move_to(control* to);
};

}  // namespace host
