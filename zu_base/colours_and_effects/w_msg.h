/*
 * Shows one line of blue text in a small popup window of fixed size while other work goes on. It
 * has no timer and no handlers, so nothing in it ends the window.
 */
#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"

/// Asks for patience while data is sent. The code that opens it also closes it.
class w_msg : public host::window {
public:
    // Without a control menu, the title bar offers the user no button that closes the window
    // before the work is done.
    w_msg()
        : window{{.x = 1161,
                  .y = 992,
                  .width = 1175,
                  .height = 320,
                  .windowtype = host::window_type::popup,
                  .titlebar = true,
                  .controlmenu = false,
                  .minbox = false,
                  .maxbox = false,
                  .resizable = false,
                  .backcolor = host::button_face,
                  .at_once = true}} {}

private:
    // Ends at 137 + 983 = 1120, within the window's width of 1175.
    host::static_text st_1{*this,
                           {.x = 137,
                            .y = 88,
                            .width = 983,
                            .height = 96,
                            .text = "正在传送数据，请等待 ……",
                            .enabled = false,
                            .textsize = 11,
                            .textcolor = host::rgb(0, 0, 255),
                            .backcolor = host::transparent}};
};
