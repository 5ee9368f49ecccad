#pragma once

#include "host/window/drag.h"

/// Moves a window that has no title bar by its surface.
class nvo_drag {
public:
    void of_move(host::window& window) const { host::drag(window); }
};
