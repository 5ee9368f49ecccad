#pragma once

#include <QStringView>

#include "host/window/colour.h"

/// Colours of the system by name. They are codes, resolved when something is painted.
struct nvo_color {
    static constexpr host::colour button_face = host::button_face;
    static constexpr host::colour button_highlight = 134217748;  ///< the light edge of a button

    /// In any letter case, like "BUTTON_FACE"; -1 when there is no such name.
    static host::colour of_getcolor(QStringView as_colorname);
};
