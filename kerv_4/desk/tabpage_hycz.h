#pragma once

#include "kerv_4/desk/closed_page.h"

/// Recharges of members.
class tabpage_hycz : public closed_page {
public:
    using closed_page::closed_page;

    // clang-format off
    desk_bar        rr_4   {*this, {.x = 82, .y = 16, .width = 2039, .height = 144}};
    host::rectangle r_cz_kj{*this, {.x = 82, .y = 200, .width = 2039, .height = 1540, .linethickness = 4, .linecolor = host::rgb(192, 192, 192), .fillcolor = host::white}};
    desk_bar        rr_cz  {*this, {.x = 82, .y = 1772, .width = 2039}};
    // clang-format on
};
