#pragma once

#include "host/style/colour.h"

/// What is left empty or 0 is chosen by the bar.
struct us_font_statusbar {
    QString facename = "";
    int alignment = 0;  ///< 0 left, 1 right, 2 in the middle
    int textsize = 0;   ///< points
    bool bold = false, italic = false, strikethrough = false, underline = false;
    host::colour textcolor = 0;
};

struct us_statusbar_panel {
    QString text = "";
    /// 0: pixels, and the first panel takes what the others leave. Else a share of the bar, 0.25 for a quarter.
    int widthtype = 0;
    double width = 0;
    int minwidth = 0;  ///< pixels
    QString picturename = "";
    us_font_statusbar font;
    QString pointer = "";
};
