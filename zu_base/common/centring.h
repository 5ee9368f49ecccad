#pragma once

#include "host/window/window.h"

// Put a window in the middle of the screen. One that is larger reaches beyond its edges, unless it says otherwise.

/// A little higher than the middle: two fifths of the free height lie above.
void gf_cm_center_window(host::window& aw_window);
/// 0, or a message and 1 when there is no screen.
int f_center(host::window& arg_win);
void f_centerwin(host::window& winobject);
/// 1, or -1 when there is no screen. A larger window begins at the edge.
int window_center(host::window& is_window);
/// The same for windows that centre themselves, which begin one unit from the edge.
int center_on_screen(host::window& window);
