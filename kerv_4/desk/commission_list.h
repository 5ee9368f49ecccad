#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// The commissions on what a page sells, each of which can be taken out again; hidden until there is one.
class commission_list : public kdr_u_dw {
public:
    commission_list(host::container& parent, const host::design& placed, const char* dataobject);

    void clear();
    /// Takes out those on goods that are no longer in the cart.
    void follow(const host::data_store& cart);
};
