#pragma once

#include "host/window/window.h"
#include "zu_base/resize/ratio_text.h"

/// Opens centred on the screen, and its controls keep their share of it when the size changes. What a descendant moves
/// in its own open script goes back to its place at the next change.
class proportional_window : public host::window {
public:
    /// Centres the window; a failure when it stayed where it was.
    int f_center();
    /// Splits the ratios that the tag of a control holds, "x/y/width/height".
    virtual void of_getbl(const QString& vs_blstr, QString& rs_xbl, QString& rs_ybl, QString& rs_wbl,
                          QString& rs_hbl) const {
        split_ratios(vs_blstr, rs_xbl, rs_ybl, rs_wbl, rs_hbl);
    }

    /// Writes the ratios again.
    host::event<> ue_position{*this, "ue_position"};

protected:
    /// `left_alone` lasts as long as the program.
    proportional_window(const host::window_design& values, control_types left_alone);
};
