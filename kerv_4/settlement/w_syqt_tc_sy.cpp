#include "kerv_4/settlement/w_syqt_tc_sy.h"

#include "kerv/globals.h"
#include "kerv_4/business/codes.h"

static w_syqt_tc::line cart_line(const host::data_store& cart, long row) {
    return {cart.item_number(row, u"product_id"), cart.item_text(row, u"product_name"),
            cart.item_number(row, u"product_money"), cart.item_number(row, u"product_type"),
            cart.item_number(row, u"product_number")};
}

w_syqt_tc_sy::w_syqt_tc_sy(kdr_u_dw& commissions, const host::data_store& cart, long row)
    : w_syqt_tc{"提成选择(收银记账)", commissions, cart, row, cart_line} {}

void w_syqt_tc_sy::describe(kdr_u_dw& commissions, long row, const line& line) const {
    commissions.set_items(row, {{u"from_store_id", li_from_store_id},
                                {u"product_id", line.product},
                                {u"product_type", line.type},
                                {u"product_name", line.name},
                                {u"product_number", line.number},
                                {u"product_money", line.money},
                                {u"is_appoint", cbx_is_zd.checked() ? answer::yes : answer::no},
                                {u"status", order_status::paid},
                                {u"editor_time", commissions.item(row, u"createtime")}});
}
