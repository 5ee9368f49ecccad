/*
 * Takes what a member pays into his account, with an optional gift on top. Edits update the
 * derived figures and the commissions. read_paid() stands before Enter in the payment box, the
 * commission window and check_out(), so these go on only with a member and an amount above zero.
 * The payment itself is left to w_syqt_cz, which gets a callback that clears the page.
 */
#include "kerv_4/desk/tabpage_hycz.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv_4/settlement/read_number.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"

using host::decimal;

tabpage_hycz::tabpage_hycz(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    for (auto* box : {&em_cz_jine, &em_zs_jine})
        box->ue_editchange.extend([this] {
            // With 500 paid and 50 given, 550 reach the account and 500 are due.
            em_dz_jine.set_text(amount_text(amount() + gift()));
            em_czyf_jine.set_text(amount_text(amount()));
        });
    em_cz_jine.ue_editchange.extend([this] { dw_cz_tc.follow({{.money = amount()}}); });
    em_cz_jine.on_enter([this] {
        // Without a member the number may be that of his card, not an amount: he has to be chosen first.
        const auto paid = read_paid("请选择充值的会员 ...", "请输入充值金额...");
        // A card read again types its number into this box as if it were an amount, so a figure
        // equal to it has to be confirmed.
        const bool is_card = paid && *paid == host::number(dw_cz_hyxx.item_text(1, u"card_number"));  // read twice
        if (paid && (!is_card || confirm_figure(em_cz_jine, *paid, u"充值 #,##0.00 元")))
            host::press_tab();
    });
    em_zs_jine.on_enter([this] { cb_cz_sk.clicked(); });
    em_zs_jine.let_enter_hurry();

    cb_3.clicked.extend([this] {
        if (const auto paid = read_paid("请先选择充值的会员 ...", "无充值金额，不能选择提成员工 ..."))
            host::open<w_syqt_tc_cz>(dw_cz_tc, *paid);
    });
    cb_cz_sk.clicked.extend([this] { check_out(); });
}

decimal tabpage_hycz::amount() const {
    return host::number(em_cz_jine.text());
}

decimal tabpage_hycz::gift() const {
    return host::number(em_zs_jine.text());
}

std::optional<decimal> tabpage_hycz::read_paid(const char* no_member, const char* no_amount) {
    if (!customer.served()) {
        customer.ask_for(no_member, {&em_cz_jine, &em_zs_jine});
        return {};
    }
    const auto paid = read_amount(em_cz_jine);
    // An empty result is passed on as it is; only a figure that was read but is 0 or less is
    // refused with no_amount.
    if (!paid || *paid > 0)
        return paid;
    refuse(no_amount, em_cz_jine);
    return {};
}

void tabpage_hycz::check_out() {
    const auto paid = read_paid("请选择充值的会员 ...", "请输入充值金额...");
    // The gift is read only after a valid payment, so a value in `given` means that `paid` has one
    // too. A gift of 150 on a payment of 100 is asked about, one of 100 is not.
    const auto given = paid ? read_amount(em_zs_jine) : std::nullopt;
    if (!given || (*paid >= unusual::amount && !confirm_figure(em_cz_jine, *paid, u"充值 #,##0.00 元")) ||
        (*given > *paid && !confirm_figure(em_zs_jine, *given, u"赠送 #,##0.00 元")))
        return;
    host::open<w_syqt_cz>(recharge{dw_cz_tc, customer.served().value(), *given}, *paid, [this] { clear(); });
}

void tabpage_hycz::fit_height(int height) {
    r_cz_kj.set_height(height - 540);
    dw_cz_tc.set_height(height - 1290);
    rr_cz.set_y(height - 305);
    for (auto* part : std::initializer_list<host::control*>{&st_cz_1, &em_czyf_jine, &cb_cz_sk})
        part->set_y(height - 240);
}

bool tabpage_hycz::unsaved() const {
    return amount() > 0 || gift() > 0 || dw_cz_tc.row_count() > 0;
}

void tabpage_hycz::clear() {
    customer.clear();
    dw_cz_hyxx.hide();
    dw_cz_tc.clear();
    for (auto* box : {&em_cz_jine, &em_zs_jine}) box->set_text("0");
    go_on();
}
