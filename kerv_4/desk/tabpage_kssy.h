#pragma once

#include "kerv_4/desk/closed_page.h"

/// The sale of an amount, without goods.
class tabpage_kssy : public closed_page {
public:
    using closed_page::closed_page;
};
