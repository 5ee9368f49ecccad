#include "kerv_4/settlement/w_syqt_tc_sy.h"

#include "kerv/globals.h"
#include "kerv_4/desk/w_index_syqt.h"

static tabpage_syjz& sale() {
    return host::the<w_index_syqt>()->tab_1.tabpage_syjz;
}

w_syqt_tc_sy::w_syqt_tc_sy() : w_syqt_tc{"提成选择(收银记账)", sale().dw_sy_tc, sale().dw_hyxx} {}

std::vector<w_syqt_tc::line> w_syqt_tc_sy::lines() const {
    const auto& cart = sale().dw_syjz_1;
    std::vector<line> lines;
    for (long row = 1; row <= cart.row_count(); ++row)
        lines.push_back({cart.item_number(row, u"product_id"), cart.item_text(row, u"product_name"),
                         cart.item_number(row, u"product_money"), cart.item_number(row, u"product_type"),
                         cart.item_number(row, u"product_number")});
    return lines;
}

void w_syqt_tc_sy::describe(kdr_u_dw& commissions, long row, const line& line) const {
    commissions.set_items(row, {{u"from_store_id", li_from_store_id},
                                {u"product_type", line.type},
                                {u"product_name", line.name},
                                {u"product_number", line.number},
                                {u"product_money", line.money},
                                {u"is_appoint", cbx_is_zd.checked() ? 1 : 2},
                                {u"status", 1},
                                {u"editor_time", ls_today}});
}
