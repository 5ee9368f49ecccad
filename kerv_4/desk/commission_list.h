#pragma once

#include "kerv_4/business/commission_rules.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The commissions on what a page sells, each of which can be taken out again; hidden until there is one.
class commission_list : public kdr_u_dw {
public:
    commission_list(host::container& parent, const host::design& placed, const char* dataobject);

    void clear();
    /// Shows those of a waiting order; false when they, the staff or the rules cannot be read.
    bool resume(const host::decimal& order_id);
    /// To be called with what is sold now, whenever it has changed. What the rules gave changes with its line, what was
    /// typed stays, and a line that is gone takes its commissions with it.
    void follow(const std::vector<commission_line>& sold);
};
