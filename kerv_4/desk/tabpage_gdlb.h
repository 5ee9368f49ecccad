#pragma once

#include "kerv_4/desk/closed_page.h"

/// Orders that wait to be paid.
class tabpage_gdlb : public closed_page {
public:
    using closed_page::closed_page;
};
