#pragma once

#include "host/window/controls.h"

/// An entry box selects its text and turns light blue when it gets the focus, and white when it loses it.
inline void colour_by_focus(host::edit& box) {
    box.getfocus.extend([&box] {
        box.select_text(1, 99);
        box.set_backcolor(host::rgb(190, 228, 237));
    });
    box.losefocus.extend([&box] { box.set_backcolor(host::white); });
}
