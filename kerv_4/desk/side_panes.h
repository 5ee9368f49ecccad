#pragma once

#include "host/window/control.h"

/// Places the customer and the commissions of a page: beside its lists, or below the second list when the screen is too
/// narrow. The page has it as a member, declared after them.
class side_panes {
public:
    side_panes(host::control& list, host::control& customer, host::control* commissions = nullptr);

    /// `room` is the width that can be seen; `list_height` is that of the list when nothing is below it.
    void fit(int room, int page_height, int list_height);

private:
    struct place {
        int x, y, width, height;
    };
    static place place_of(const host::control& one);
    static void put(host::control& one, const place& at);

    host::control &list_, &customer_;
    host::control* commissions_;
    const int list_width_;
    const place customer_beside_, commissions_beside_;
};
