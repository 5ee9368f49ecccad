/*
 * Sets up a radio button by merging the caller's `placed` over a default size, text, white
 * background and lowered border.
 */
#pragma once

#include "host/window/controls.h"

class kdr_u_rb : public host::radio_button {
public:
    /* An unset lefttext becomes true, while an explicit false is kept; `checked` is passed on
       unchanged. */
    kdr_u_rb(host::container& parent, const host::design& placed, const host::check_design& own = {})
        : radio_button{parent,
                       host::design{.width = 247,
                                    .height = 80,
                                    .text = "none",
                                    .textsize = 11,
                                    .backcolor = host::white,
                                    .borderstyle = host::border_style::lowered}
                           .with(placed),
                       {own.checked, own.lefttext.value_or(true)}} {}

    host::event<int, unsigned long>& kdr_keydown = ue_keydown;
};
