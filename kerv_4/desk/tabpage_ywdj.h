#pragma once

#include "kerv_4/desk/closed_page.h"

/// The documents of the shop.
class tabpage_ywdj : public closed_page {
public:
    using closed_page::closed_page;
};
