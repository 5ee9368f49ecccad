#pragma once

#include "host/window/application.h"
#include "host/window/units.h"
#include "host/window/window.h"

/// Moves a window to the middle of the screen; `above` is the share of the free height that lies over it.
inline void centre_window(host::window& window, double above = 0.5) {
    window.move_to((host::x_to_units(host::screen_width()) - window.width()) / 2,
                   static_cast<int>((host::y_to_units(host::screen_height()) - window.height()) * above));
}
