/*
 * Credits an employee for a recharge, which has an amount but no lines. The rule is looked up with
 * zeros, so neither the line nor the role makes a difference.
 */
#include "kerv_4/settlement/w_syqt_tc_cz.h"

#include "kerv/globals.h"

w_syqt_tc_cz::w_syqt_tc_cz(kdr_u_dw& commissions, const host::decimal& money)
    : w_syqt_tc{"提成选择(会员充值)", commissions, {}, {.money = money}} {}

bool w_syqt_tc_cz::read_rules() {
    return rules_.read_for_recharges();
}

const commission_rule* w_syqt_tc_cz::wf_find_tc(const commission_line&, const host::decimal&) const {
    return rules_.find(0, 0, 0);
}

void w_syqt_tc_cz::describe(kdr_u_dw& commissions, long row, const commission_line&) const {
    commissions.set_item(row, u"percent_status", 1);
}
