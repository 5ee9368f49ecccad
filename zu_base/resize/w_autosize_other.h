#pragma once

#include "host/window/window.h"
#include "zu_base/dwservices/kdr_n_base.h"
#include "zu_base/resize/ratio_text.h"

/// The ancestor of the business dialogs: opens centred on the screen, and its controls keep their share of the window
/// when the size changes. What a descendant moves in its own open script goes back to its place at the next change.
class w_autosize_other : public host::window, public return_codes {
public:
    /// Centres the window; a failure when it stayed where it was.
    int f_center();
    /// Splits the ratios that the tag of a control holds, "x/y/width/height".
    void of_getbl(const QString& vs_blstr, QString& rs_xbl, QString& rs_ybl, QString& rs_wbl, QString& rs_hbl) const {
        split_ratios(vs_blstr, rs_xbl, rs_ybl, rs_wbl, rs_hbl);
    }

    host::event<> ue_position{*this, "ue_position"};
    // For descendants.
    host::event<> kdr_addrow{*this, "kdr_addrow"};
    host::event<> kdr_closeall{*this, "kdr_closeall"};
    host::event<> kdr_delrow{*this, "kdr_delrow"};
    host::event<> kdr_print{*this, "kdr_print"};
    host::event<> kdr_save{*this, "kdr_save"};
    host::event<> kdr_save2{*this, "kdr_save2"};
    host::event<> kdr_find{*this, "kdr_find"};

protected:
    explicit w_autosize_other(const host::window_design& values);
};
