#pragma once

#include "host/window/window.h"
#include "zu_base/dwservices/kdr_n_base.h"

/// An ancestor for main windows: opens in the middle of the screen, with events that its descendants fill.
class zu_w_master : public host::window, public return_codes {
public:
    /// Centres the window; a failure when it stayed where it was.
    int f_center();

    host::event<> kdr_close{*this, "kdr_close"};
    host::event<> kdr_closeall{*this, "kdr_closeall"};  ///< closes this window
    host::event<> kdr_save{*this, "kdr_save"};
    host::event<> kdr_addrow{*this, "kdr_addrow"};
    host::event<> kdr_delrow{*this, "kdr_delrow"};
    host::event<> kdr_print{*this, "kdr_print"};
    host::event<> kdr_find{*this, "kdr_find"};

protected:
    explicit zu_w_master(const host::window_design& values);
};
