#pragma once

#include "kerv_4/desk/closed_page.h"

/// Points exchanged for goods.
class tabpage_jfdf : public closed_page {
public:
    using closed_page::closed_page;
};
