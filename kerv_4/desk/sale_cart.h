#pragma once

#include "kerv_4/desk/goods.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// What a customer takes, one line for each kind of goods. The money and the profit of a line follow its quantity and
/// its price, while these are typed too.
class sale_cart : public kdr_u_dw {
public:
    sale_cart(host::container& parent, const host::design& placed);

    /// One of the goods on a new last line.
    void add(const goods& one, const host::decimal& price);
    /// One more on the line that holds the goods; false when none does.
    bool count_up(const host::decimal& product_id);
    host::decimal total() const;

private:
    void reckon(long line);
};
