#pragma once

#include "host/window/window.h"
#include "zu_base/colours_and_effects/uo_transparent_st.h"

/// A notice that rises in the lower right corner of the screen, stays for five seconds and sinks again. Its text, of up
/// to 64 characters, is the text parameter of the message. While one
/// is shown, no other notice opens.
class w_msn_balloon : public host::window {
public:
    w_msn_balloon();

private:
    static constexpr double a_step = 0.01, a_rest = 5;  // seconds
    void slide();

    enum { rising, resting, sinking } state_ = rising;
    int risen_ = 0;  ///< the height of the part above the lower edge of the screen

    uo_statictext st_ln3{*this, {.x = 27, .y = 300, .width = 672, .height = 48, .text = ""}};
    uo_statictext st_3{
        *this, {.x = 23, .y = 44, .width = 247, .height = 48, .text = "注意：", .textcolor = host::rgb(255, 255, 0)}};
    uo_statictext st_ln2{*this, {.x = 27, .y = 236, .width = 672, .height = 48, .text = ""}};
    uo_statictext st_ln1{*this, {.x = 87, .y = 172, .width = 581, .height = 48, .text = ""}};
};
