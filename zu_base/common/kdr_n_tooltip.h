#pragma once

#include "host/window/control.h"
#include "host/window/tool_tip.h"

/// Tips for controls. `addtool` returns the number by which the other functions know a tip.
class kdr_n_tooltip {
public:
    /// How a tip appears: below the middle of its control, only when `settrack` shows it, or both.
    enum flags { ttf_centertip = host::tool_tip::centred, ttf_track = host::tool_tip::tracked };

    int addtool(host::control& object, const QString& tiptext, int flags);
    void settiptext(host::control& object, long uid, const QString& tiptext);
    /// Sets the part of the control that has the tip, in pixels.
    void updatetiprect(host::control& object, long uid, long left, long top, long right, long bottom);
    /// Shows a tip at once, at the place set by `settipposition`, until it is taken away.
    void settrack(host::control& object, int uid, bool status) { tips_.track(object, uid, status); }
    void settipposition(int x, int y) { tips_.set_position(x, y); }
    void setfont(const QFont& font) { tips_.set_font(font); }
    /// To be called when the mouse has moved on the control.
    void relaymsg(host::control& object) { tips_.relay(object); }

private:
    host::tool_tip tips_;
};
