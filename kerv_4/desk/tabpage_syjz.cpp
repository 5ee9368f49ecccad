#include "kerv_4/desk/tabpage_syjz.h"

#include "kerv/globals.h"
#include "kerv_4/desk/suspended_order.h"

tabpage_syjz::tabpage_syjz(host::tab& parent, const host::design& placed) : desk_page{parent, placed} {
    dw_gdan.constructor.extend([this] { dw_gdan.set_transaction(sqlca2); });

    const auto pick = [this] {
        if (dw_member_find.row_count() == 0)
            dw_hyxx.hide();
        else if (take_member(dw_member_find.item_number(dw_member_find.row(), u"id")))
            cbx_sk.set_enabled(false);
        return 1;
    };
    dw_member_find.doubleclicked.extend(pick);
    dw_member_find.kdr_dwnprocessenter.extend(pick);
    cb_gd.clicked.extend([this] { suspend_order(*this); });
}

void tabpage_syjz::load() {
    if (dw_spxx.row_count() == 0)
        cb_all_cp.clicked();
}

void tabpage_syjz::clear() {
    cbx_sk.set_enabled(true);
    cbx_sk.set_checked(false);
    sle_member.set_enabled(true);
    cb_member_find.set_enabled(true);
    for (auto* list : {&dw_syjz_1, &dw_hyxx, &dw_sy_tc, &dw_gdan, &dw_member_find}) list->reset();
    dw_member_find.hide();
    dw_sy_tc.hide();
    st_zt.set_text(no_customer);
    sle_youhui.set_text(discount_hint);
    sle_zk.set_text(percent_hint);
    em_jine.set_text("0.00");
}

bool tabpage_syjz::show_member(const host::decimal& id) {
    dw_hyxx.show();
    auto& levels = *dw_hyxx.child(u"level_id");
    levels.set_transaction(sqlca);
    levels.retrieve(li_company_id);
    dw_hyxx.set_transaction(sqlca);
    return dw_hyxx.retrieve(id) > 0;
}

bool tabpage_syjz::take_member(const host::decimal& id) {
    if (!show_member(id))
        return false;
    dw_member_find.reset();
    dw_member_find.hide();
    sle_member.set_text(member_hint);
    sle_member.set_enabled(false);
    st_zt.set_text(member);
    sle_sp_find.set_focus();
    return true;
}
