/*
 * Finds the colour behind a control from its direct parent, be it a window or a control, else
 * takes the button face colour.
 */
#pragma once

#include "host/window/window.h"

/// The background that a control stands on.
inline host::colour parent_colour(const host::control& of) {
    if (const auto* window = dynamic_cast<const host::window*>(&of.parent()))
        return window->backcolor();
    const auto* outer = dynamic_cast<const host::control*>(&of.parent());
    return outer ? outer->backcolor() : host::button_face;
}
