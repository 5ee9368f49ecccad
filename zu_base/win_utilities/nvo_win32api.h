#pragma once

#include <QString>

#include "host/drawing/canvas.h"

/// What scripts that draw and measure by themselves ask of the screen, under the names that they know.
class nvo_win32api {
public:
    struct us_rect {
        long left = 0, top = 0, right = 0, bottom = 0;
    };

    // For getsyscolor.
    static constexpr int color_scrollbar = 0, color_background = 1, color_activecaption = 2, color_inactivecaption = 3,
                         color_menu = 4, color_window = 5, color_windowframe = 6, color_menutext = 7,
                         color_windowtext = 8, color_captiontext = 9, color_activeborder = 10,
                         color_inactiveborder = 11, color_appworkspace = 12, color_highlight = 13,
                         color_highlighttext = 14, color_btnface = 15, color_btnshadow = 16, color_graytext = 17,
                         color_btntext = 18, color_inactivecaptiontext = 19, color_btnhighlight = 20;
    // For getsystemmetrics.
    static constexpr int sm_cxscreen = 0, sm_cyscreen = 1, sm_cxvscroll = 2, sm_cyhscroll = 3, sm_cycaption = 4,
                         sm_cxborder = 5, sm_cyborder = 6, sm_cxicon = 11, sm_cyicon = 12, sm_cxcursor = 13,
                         sm_cycursor = 14, sm_cymenu = 15, sm_cmousebuttons = 43;
    // For drawtext; they add up.
    static constexpr int dt_top = 0, dt_left = 0, dt_center = 1, dt_right = 2, dt_vcenter = 4, dt_bottom = 8,
                         dt_wordbreak = 16, dt_singleline = 32, dt_noclip = 256, dt_noprefix = 2048;

    host::colour getsyscolor(int nindex) const;
    long getsystemmetrics(int nindex) const;
    void setrect(us_rect& lprect, long x1, long y1, long x2, long y2) const { lprect = {x1, y1, x2, y2}; }
    /// Gives the height of the text.
    long drawtext(host::canvas& on, const QString& lpstr, const us_rect& lprect, int wformat) const;
    /// Nobody may log off or stop the computer from here.
    unsigned long exitwindowsex(unsigned long, unsigned long) const { return 0; }
};
