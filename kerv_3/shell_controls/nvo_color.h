#pragma once

#include <QStringView>

#include "host/style/colour.h"

/// Colours of the system by name. They are codes, resolved when something is painted.
struct nvo_color {
    static constexpr host::colour active_border = 0x0800000a;
    static constexpr host::colour active_title_bar = 0x08000002;
    static constexpr host::colour active_title_bar_text = 0x08000009;
    static constexpr host::colour application_workspace = 0x10000000;
    static constexpr host::colour button_dark_shadow = 0x08000015;
    static constexpr host::colour button_face = 0x04000000;
    static constexpr host::colour button_highlight = 0x08000014;
    static constexpr host::colour button_light_shadow = 0x08000016;
    static constexpr host::colour button_shadow = 0x08000010;
    static constexpr host::colour button_text = 0x08000012;
    static constexpr host::colour desktop = 0x08000001;
    static constexpr host::colour disabled_text = 0x08000011;
    static constexpr host::colour highlight = 0x0800000d;
    static constexpr host::colour highlight_text = 0x0800000e;
    static constexpr host::colour inactive_border = 0x0800000b;
    static constexpr host::colour inactive_title_bar = 0x08000003;
    static constexpr host::colour inactive_title_bar_text = 0x08000013;
    static constexpr host::colour link = 0x08000080;
    static constexpr host::colour link_hover = 0x08000081;
    static constexpr host::colour link_active = 0x08000082;
    static constexpr host::colour link_visited = 0x08000083;
    static constexpr host::colour menu_bar = 0x08000004;
    static constexpr host::colour menu_text = 0x08000007;
    static constexpr host::colour scrollbar = 0x08000000;
    static constexpr host::colour scroll_bar = 0x08000000;
    static constexpr host::colour transparent = 0x20000000;
    static constexpr host::colour tooltip = 0x08000018;
    static constexpr host::colour tooltip_text = 0x08000017;
    static constexpr host::colour window_frame = 0x08000006;
    static constexpr host::colour window_text = 0x02000000;

    /// The colour of this name in any letter case, like "BUTTON_FACE"; -1 when there is no such name.
    static host::colour of_getcolor(QStringView as_colorname);
};
