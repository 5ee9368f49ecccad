#pragma once

#include "host/window/controls.h"
#include "kerv_3/shell_controls/n_tooltip.h"

/// An edit that shows its tag as a tip.
class uo_sle : public host::single_line_edit {
public:
    uo_sle(host::container& parent, const host::design& placed, const host::edit_design& own = {},
           const tip_design& tip = {});

    /// Registers the tip; the constructor event does it.
    void of_init();

    n_tooltip tooltip;

private:
    tip_design tip_;
};
