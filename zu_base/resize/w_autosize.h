#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"
#include "zu_base/resize/ratio_text.h"

/// A window that opens centred, whose controls keep their share of it when the size changes, inside a frame of four
/// lines. What a descendant moves in its own open script goes back to its place at the next change.
class w_autosize : public host::window {
public:
    int f_center();
    /// Splits the ratios that the tag of a control holds, "x/y/width/height".
    void of_getbl(const QString& vs_blstr, QString& rs_xbl, QString& rs_ybl, QString& rs_wbl, QString& rs_hbl) const {
        split_ratios(vs_blstr, rs_xbl, rs_ybl, rs_wbl, rs_hbl);
    }

    host::event<> ue_position{*this, "ue_position"};
    host::event<> ue_setline{*this, "ue_setline"};  ///< closes the frame behind the left and the upper line

    host::line ln_1{
        *this, {}, {.beginx = 59, .beginy = 32, .endx = 59, .endy = 1304, .linecolor = grey, .linethickness = 1}};
    host::line ln_2{
        *this,
        {},
        {.beginx = 2514, .beginy = 32, .endx = 2514, .endy = 1304, .linecolor = host::white, .linethickness = 1}};
    host::line ln_3{
        *this, {}, {.beginx = 59, .beginy = 32, .endx = 2514, .endy = 32, .linecolor = grey, .linethickness = 1}};
    host::line ln_4{
        *this,
        {},
        {.beginx = 59, .beginy = 1304, .endx = 2519, .endy = 1304, .linecolor = host::white, .linethickness = 1}};

protected:
    explicit w_autosize(const host::window_design& values);

private:
    static constexpr host::colour grey = 8421504;
};
