/*
 * Sets up a multi-line entry box by merging the caller's `placed` over a default size, tab order,
 * text size, background and lowered border.
 */
#pragma once

#include "host/window/controls.h"

class kdr_u_mle : public host::multi_line_edit {
public:
    /* `own` goes to the base class as it is; only the design has defaults here. */
    kdr_u_mle(host::container& parent, const host::design& placed, const host::edit_design& own = {})
        : multi_line_edit{parent,
                          host::design{.width = 494,
                                       .height = 360,
                                       .taborder = 10,
                                       .textsize = 11,
                                       .backcolor = host::rgb(255, 251, 240),
                                       .borderstyle = host::border_style::lowered}
                              .with(placed),
                          own} {}
};
