#pragma once

#include "kerv_4/desk/closed_page.h"

/// Orders that wait to be paid.
class tabpage_gdlb : public closed_page {
public:
    using closed_page::closed_page;

    // clang-format off
    desk_bar rr_6 {*this, {.x = 69, .y = 16, .width = 2674, .height = 144}};
    desk_bar rr_gd{*this, {.x = 69, .y = 1772, .width = 2674}};
    // clang-format on
};
