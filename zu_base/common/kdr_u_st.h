/*
 * Sets up a static text by merging the caller's `placed` over defaults; unless told otherwise it
 * is disabled, reads "none" and has the button face colour.
 */
#pragma once

#include "host/window/controls.h"

class kdr_u_st : public host::static_text {
public:
    kdr_u_st(host::container& parent, const host::design& placed)
        : static_text{parent, host::design{.width = 247,
                                           .height = 96,
                                           .text = "none",
                                           .enabled = false,
                                           .textsize = 11,
                                           .backcolor = host::button_face}
                                  .with(placed)} {}
};
