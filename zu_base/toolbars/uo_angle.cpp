/*
 * Paints a triangle from four rows, 7, 5, 3 and 1 wide, each starting one further right and one
 * lower. of_setenabled only switches the colours of the lower three; the top row is black either
 * way.
 */
#include "zu_base/toolbars/uo_angle.h"

#include "host/drawing/canvas.h"

uo_angle::uo_angle(host::container& parent, const host::design& placed)
    : user_object{
          parent,
          host::design{.width = 32, .height = 16, .enabled = false, .backcolor = host::transparent}.with(placed)} {
    set_face([this](host::canvas& on) {
        constexpr host::colour faint = 10789024;
        on.fill({0, 0, 7, 1}, 0);
        on.fill({1, 1, 5, 1}, black_ ? 0 : faint);
        on.fill({2, 2, 3, 1}, black_ ? 0 : faint);
        on.fill({3, 3, 1, 1}, black_ ? 0 : host::white);
    });
}

void uo_angle::of_setenabled(bool enabled) {
    black_ = enabled;
    redraw();
}
