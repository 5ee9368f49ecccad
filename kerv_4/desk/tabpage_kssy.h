#pragma once

#include "kerv_4/desk/closed_page.h"

/// The sale of an amount, without goods.
class tabpage_kssy : public closed_page {
public:
    using closed_page::closed_page;

    // clang-format off
    desk_bar        rr_2    {*this, {.x = 82, .y = 16, .width = 2039, .height = 144}};
    host::rectangle r_kssy01{*this, {.x = 82, .y = 200, .width = 2039, .height = 1540, .linethickness = 4, .linecolor = host::rgb(192, 192, 192), .fillcolor = host::white}};
    desk_bar        r_kssy02{*this, {.x = 82, .y = 1772, .width = 2039}};
    // clang-format on
};
