#pragma once

#include "host/window/frame.h"
#include "kerv_3/shell_controls/n_cst_statusbar.h"

/// The main window.
class w_frame : public host::frame_window {
public:
    w_frame();

    n_cst_statusbar uo_status{*this, {}};
};
