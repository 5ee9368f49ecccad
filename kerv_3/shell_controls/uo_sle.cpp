#include "kerv_3/shell_controls/uo_sle.h"

uo_sle::uo_sle(host::container& parent, const host::design& placed, const host::edit_design& own, const tip_design& tip)
    : single_line_edit{parent,
                       host::design{.width = 649, .height = 116, .text = "none", .borderstyle = host::border_style::box}
                           .with(placed),
                       own},
      tip_{tip} {
    constructor.extend([this] { of_init(); });
}

void uo_sle::of_init() {
    if (tip_.tooltiptype != tip_design::no_tip)
        tooltip.of_controlregister(*this, tip_);
}
