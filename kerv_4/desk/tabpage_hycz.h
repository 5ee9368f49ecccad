#pragma once

#include "kerv_4/desk/closed_page.h"

/// Recharges of members.
class tabpage_hycz : public closed_page {
public:
    using closed_page::closed_page;
};
