/*
 * Sets up a picture button by merging the caller's `placed` over defaults, among them left
 * alignment and the text "none", which shows up where no text was given.
 */
#pragma once

#include "host/window/controls.h"

class kdr_u_pb : public host::picture_button {
public:
    kdr_u_pb(host::container& parent, const host::design& placed, const host::picture_button_design& own = {})
        : picture_button{parent,
                         host::design{.width = 247,
                                      .height = 144,
                                      .text = "none",
                                      .taborder = 10,
                                      .textsize = 10,
                                      .alignment = host::align::left}
                             .with(placed),
                         own} {}

    /* The same event as ue_keydown under another name, so handlers run once. */
    host::event<int, unsigned long>& kdr_keydown = ue_keydown;
};
