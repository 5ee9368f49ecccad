/*
 * A command button with preset looks that treats Enter as a click; other keys are left alone and
 * give 0.
 */
#pragma once

#include "host/window/application.h"
#include "host/window/controls.h"

/// A button that Enter clicks.
class kdr_u_cb : public host::command_button {
public:
    kdr_u_cb(host::container& parent, const host::design& placed, const host::button_design& own = {})
        : command_button{
              parent,
              host::design{.width = 247, .height = 108, .text = "none", .taborder = 10, .textsize = 10}.with(placed),
              own} {
        kdr_keydown.extend([this](int key, unsigned long) {
            if (key != host::key_enter)
                return 0;
            clicked();
            return 1;
        });
    }

    // Another name for the host's event, not a second one. It is bound before the constructor's
    // body uses it.
    host::event<int, unsigned long>& kdr_keydown = ue_keydown;
};
