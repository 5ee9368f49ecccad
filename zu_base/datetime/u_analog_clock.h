#pragma once

#include "host/menu/menu.h"
#include "host/window/controls.h"

/// A time of day on a clock face and in a box below it, where it is changed. The clock stands still by itself.
class u_analog_clock : public host::user_object {
public:
    u_analog_clock(host::container& parent, const host::design& placed);

    /// Moves the hands, and leaves the box as it is.
    host::event<QTime> timer{*this, "timer"};
    void of_setnow();

    host::command_button cb_tonw{
        *this,
        {.x = 302, .y = 384, .width = 146, .height = 76, .text = "此刻", .taborder = 30, .textsize = 8, .weight = 700}};
    host::edit_mask em_time{*this,
                            {.x = 9, .y = 384, .width = 288, .height = 76, .taborder = 10, .textsize = 7},
                            {.mask = "hh:mm:ss", .masktype = host::mask_type::time, .spin = true}};
    host::group_box gb_1{*this, {.x = 0, .y = 368, .width = 462, .height = 12, .textsize = 4}};
    host::line ln_hours{
        *this, {}, {.beginx = 215, .beginy = 172, .endx = 215, .endy = 80, .linecolor = 255, .linethickness = 16}};
    host::line ln_seconds{
        *this, {}, {.beginx = 210, .beginy = 172, .endx = 210, .endy = 264, .linecolor = 41943040, .linethickness = 4}};
    host::line ln_minutes{
        *this,
        {},
        {.beginx = 224, .beginy = 176, .endx = 334, .endy = 208, .linecolor = 134217729, .linethickness = 12}};

private:
    struct numeral : host::static_text {
        numeral(u_analog_clock& on, const char* text, int x, int y);
    };
    numeral st_15{*this, "1", 297, 12}, st_16{*this, "2", 375, 76}, st_17{*this, "3", 375, 164},
        st_21{*this, "4", 375, 248}, st_20{*this, "5", 293, 324}, st_19{*this, "6", 197, 324},
        st_18{*this, "7", 101, 324}, st_24{*this, "8", 14, 252}, st_23{*this, "9", 14, 164}, st_22{*this, "10", 14, 76},
        st_13{*this, "11", 96, 12}, st_14{*this, "12", 192, 12};
};

/// Pops up over the time box of a clock.
struct mu_clock : host::menu_item {
    explicit mu_clock(u_analog_clock& served);

    host::ref<u_analog_clock> luo_dtpicker;
    menu_item m_gomenu{*this, "gomenu"}, m_gotonow{m_gomenu, "转到现在(&N)"};
};
