#pragma once

#include "kerv_4/desk/closed_page.h"

/// The documents of the shop.
class tabpage_ywdj : public closed_page {
public:
    using closed_page::closed_page;

    // clang-format off
    desk_bar rr_8{*this, {.x = 69, .y = 16, .width = 5079, .height = 144}};
    // clang-format on
};
