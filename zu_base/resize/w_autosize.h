#pragma once

#include "host/window/controls.h"
#include "zu_base/resize/proportional_window.h"

/// A dialog that can be resized, with a frame of four lines around its controls.
class w_autosize : public proportional_window {
public:
    /// Closes the frame: the right and the bottom line follow the left and the top one.
    host::event<> ue_setline{*this, "ue_setline"};

    struct edge : host::line {
        edge(host::container& parent, int beginx, int beginy, int endx, int endy, host::colour colour)
            : line{parent, {}, {beginx, beginy, endx, endy, colour, 1}} {}
    };
    edge ln_1{*this, 59, 32, 59, 1304, host::rgb(128, 128, 128)};
    edge ln_2{*this, 2514, 32, 2514, 1304, host::white};
    edge ln_3{*this, 59, 32, 2514, 32, host::rgb(128, 128, 128)};
    edge ln_4{*this, 59, 1304, 2519, 1304, host::white};

protected:
    explicit w_autosize(const host::window_design& values);
};
