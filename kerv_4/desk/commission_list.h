#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// The commissions on what a page sells, each of which can be taken out again; hidden until there is one.
class commission_list : public kdr_u_dw {
public:
    commission_list(host::container& parent, const host::design& placed, const char* dataobject);

    void clear();
    /// Shows those of a waiting order; false when they, the staff or the rules cannot be read.
    bool resume(const host::decimal& order_id);
    /// Takes out those on goods that are no longer in the cart.
    void drop_unsold(const host::data_store& cart);
    /// What is sold has got other figures, `line`, and makes `money`: a commission by percentage changes with it, one
    /// that was typed stays. Null stands for all there is.
    void follow(const host::decimal& money, std::initializer_list<std::pair<QStringView, host::value>> line,
                const host::decimal& product_id = host::decimal::null());
};
