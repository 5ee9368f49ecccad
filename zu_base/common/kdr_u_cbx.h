/*
 * A check box with its own preset size, colours and border, which the caller's design is merged
 * into.
 */
#pragma once

#include "host/window/controls.h"

class kdr_u_cbx : public host::check_box {
public:
    /* The text stands on the left unless `own` says otherwise; an explicit false is kept, because
       only a missing value is replaced. */
    kdr_u_cbx(host::container& parent, const host::design& placed, const host::check_design& own = {})
        : check_box{parent,
                    host::design{.width = 247,
                                 .height = 80,
                                 .text = "none",
                                 .textsize = 11,
                                 .backcolor = host::rgb(166, 202, 240),
                                 .borderstyle = host::border_style::lowered}
                        .with(placed),
                    {own.checked, own.lefttext.value_or(true)}} {}
};
