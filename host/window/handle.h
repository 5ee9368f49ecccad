#pragma once

class QWidget;

namespace host {

class control;
class window;

/// The number under which a window or control is known to code that keeps numbers; above 0, never used twice.
long handle(const control& control);
long handle(const window& window);
/// False for 0, -1 and whatever has been closed.
bool is_handle(long number);
/// Null when it is no existing control or window.
control* control_with_handle(long number);
window* window_with_handle(long number);

}  // namespace host
