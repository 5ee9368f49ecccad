#pragma once

#include "kerv_4/desk/closed_page.h"

/// Points exchanged for goods.
class tabpage_jfdf : public closed_page {
public:
    using closed_page::closed_page;

    // clang-format off
    desk_bar rr_5   {*this, {.x = 69, .y = 16, .width = 2057, .height = 144}};
    desk_bar rr_jfdh{*this, {.x = 69, .y = 1772, .width = 2057}};
    // clang-format on
};
