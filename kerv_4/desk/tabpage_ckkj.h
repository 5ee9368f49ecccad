#pragma once

#include "kerv_4/desk/closed_page.h"

/// The use of count cards.
class tabpage_ckkj : public closed_page {
public:
    using closed_page::closed_page;
};
