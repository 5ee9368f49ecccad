#pragma once

#include "kerv_4/business/commission_rules.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The commissions on what a page sells, with a button to remove each of them; hidden until there is one.
class commission_list : public kdr_u_dw {
public:
    commission_list(host::container& parent, const host::design& placed, const char* dataobject);

    void clear();
    /// Shows the commissions on the lines of a suspended order; false when they, the staff or the rules cannot be read.
    bool resume(const host::decimal& order_id, const std::vector<commission_line>& sold);
    /// Adapts the commissions to what is sold now; to be called whenever that has changed. What the rules gave changes
    /// with its line, what was typed stays, and the commissions on a deleted line are deleted.
    void follow(const std::vector<commission_line>& sold);
};
