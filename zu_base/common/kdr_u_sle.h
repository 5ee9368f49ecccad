/*
 * Sets up a one-line text box by merging the caller's `placed` over a default size, background and
 * border, then hands it to colour_by_focus().
 */
#pragma once

#include "zu_base/common/focus_colour.h"

/// The entry box for texts.
class kdr_u_sle : public host::single_line_edit {
public:
    kdr_u_sle(host::container& parent, const host::design& placed, const host::edit_design& own = {})
        : single_line_edit{parent,
                           host::design{.width = 247,
                                        .height = 100,
                                        .taborder = 10,
                                        .textsize = 11,
                                        .backcolor = host::rgb(255, 251, 240),
                                        .borderstyle = host::border_style::lowered}
                               .with(placed),
                           own} {
        // Has to come after the base class is built, because it takes the finished box.
        colour_by_focus(*this);
    }

    host::event<int, unsigned long>& kdr_keydown = ue_keydown;
};
