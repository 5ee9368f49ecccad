/*
 * Declares a common set of events for business dialogs, such as adding a row, printing and saving,
 * to which descendants attach their own handlers.
 */
#pragma once

#include "zu_base/dwservices/kdr_n_base.h"
#include "zu_base/resize/proportional_window.h"

/// The ancestor of the business dialogs.
class w_autosize_other : public proportional_window, public return_codes {
public:
    // For descendants.
    host::event<> kdr_addrow{*this, "kdr_addrow"};
    host::event<> kdr_closeall{*this, "kdr_closeall"};
    host::event<> kdr_delrow{*this, "kdr_delrow"};
    host::event<> kdr_print{*this, "kdr_print"};
    // The constructor already attaches a handler here that returns success.
    host::event<> kdr_save{*this, "kdr_save"};
    host::event<> kdr_save2{*this, "kdr_save2"};
    host::event<> kdr_find{*this, "kdr_find"};

protected:
    explicit w_autosize_other(const host::window_design& values);
};
