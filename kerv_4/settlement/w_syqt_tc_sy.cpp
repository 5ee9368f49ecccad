/*
 * Adds to each commission row what a sale needs: the store it comes from, the product and whether
 * the employee was asked for, taken from cbx_is_zd.
 */
#include "kerv_4/settlement/w_syqt_tc_sy.h"

#include "kerv/globals.h"
#include "kerv_4/business/codes.h"

// The row counts from 1 and must exist in the cart, since cart[row - 1] is not checked.
w_syqt_tc_sy::w_syqt_tc_sy(kdr_u_dw& commissions, const std::vector<commission_line>& cart, long row)
    : w_syqt_tc{"提成选择(收银记账)", commissions, cart, cart[row - 1]} {}

void w_syqt_tc_sy::describe(kdr_u_dw& commissions, long row, const commission_line& line) const {
    commissions.set_items(row, {{u"from_store_id", li_from_store_id},
                                {u"product_id", line.product},
                                {u"product_type", line.type},
                                {u"product_name", line.name},
                                {u"is_appoint", cbx_is_zd.checked() ? answer::yes : answer::no},
                                {u"status", order_status::paid}});
}
