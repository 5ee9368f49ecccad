/*
 * Merges the caller's `placed` over a default size, tab order, text size and lowered border for an
 * amount box, then hands the finished box to colour_by_focus().
 */
#pragma once

#include "zu_base/common/focus_colour.h"

/// The entry box for amounts.
class kdr_u_em : public host::edit_mask {
public:
    kdr_u_em(host::container& parent, const host::design& placed, const host::mask_design& own = {})
        : edit_mask{parent,
                    host::design{.width = 247,
                                 .height = 96,
                                 .taborder = 10,
                                 .textsize = 11,
                                 .borderstyle = host::border_style::lowered}
                        .with(placed),
                    own} {
        colour_by_focus(*this);
    }

    // A reference, not a second event: handlers added here land on the inherited ue_keydown.
    host::event<int, unsigned long>& kdr_keydown = ue_keydown;
};
