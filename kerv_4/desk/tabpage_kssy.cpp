/*
 * Sells an amount of money without goods, to a member or a walk-in customer. Typing the amount
 * copies it to the second amount box and lets the discount follow; a change of the final amount
 * then updates the commissions. Settling checks the customer, the amount and the discount in this
 * order, then opens the payment window with a callback that clears the page.
 */
#include "kerv_4/desk/tabpage_kssy.h"

#include "host/system/registry.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/read_number.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"

using host::decimal;

tabpage_kssy::tabpage_kssy(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    // Any setting other than "t" starts the page without decimals.
    cbx_2.set_checked(ls_setmask == "t");
    show_cents(cbx_2.checked());
    cbx_2.clicked.extend([this] {
        ls_setmask = cbx_2.checked() ? "t" : "f";
        host::registry_set(preferences, "SetMask", ls_setmask);
        show_cents(cbx_2.checked());
    });
    em_xf_jine.ue_editchange.extend([this] {
        em_yf_jine.set_text(amount_text(amount()));
        discount.follow();
    });
    for (auto* box : std::initializer_list<host::edit*>{&em_xf_jine, &sle_kssy_youhui, &sle_kssy_zk})
        box->on_enter([this] { cb_kssy_sk.clicked(); });
    // The commission is earned on what is paid.
    em_kssy_jine.ue_editchange.extend([this] { dw_kssy_tc.follow({{.money = discount.due(), .number = 1}}); });

    cb_1.clicked.extend([this] {
        if (!read_amount(em_xf_jine))
            return;
        // What is left to pay decides, so an amount that is discounted away entirely is refused
        // too.
        if (discount.due() <= 0)
            return refuse("无消费金额，不能选择提成员工 ...", em_xf_jine);
        host::open<w_syqt_tc_kssy>(dw_kssy_tc, discount.due());
    });
    cb_kssy_sk.clicked.extend([this] {
        if (!customer.served())
            return customer.ask_for("请选择【会员】消费还是【散客】消费 ...",
                                    {&em_xf_jine, &sle_kssy_youhui, &sle_kssy_zk});
        const auto money = read_amount(em_xf_jine);
        if (!money)
            return;
        if (*money <= 0)
            return refuse("请输入消费金额...", em_xf_jine);
        // The amount before the discount is tested, and a figure equal to the limit already asks.
        // Answering no leaves the page as it was.
        if (*money >= unusual::amount && !confirm_figure(em_xf_jine, *money, u"消费 #,##0.00 元"))
            return;
        if (!discount.check())
            return;
        host::open<w_syqt_kssy>(quick_sale{dw_kssy_tc, customer.served().value(), *money, discount.due()},
                                [this] { clear(); });
    });
}

decimal tabpage_kssy::amount() const {
    return host::number(em_xf_jine.text());
}

void tabpage_kssy::show_cents(bool on) {
    for (auto* box : std::initializer_list<host::edit_mask*>{&em_xf_jine, &em_yf_jine, &em_kssy_jine})
        box->set_mask(on ? "###,###,##0.00" : whole_amounts);
}

void tabpage_kssy::fit_height(int height) {
    r_kssy01.set_height(height - 540);
    // With a height of 2000 the list becomes 710 high and, starting at 1140, ends at 1850.
    dw_kssy_tc.set_height(height - 1290);
    r_kssy02.set_y(height - 305);
    for (auto* part :
         std::initializer_list<host::control*>{&sle_kssy_youhui, &sle_kssy_zk, &st_kssy05, &em_kssy_jine, &cb_kssy_sk})
        part->set_y(height - 240);
}

bool tabpage_kssy::unsaved() const {
    // Commission lines count even without an amount, so they aren't lost unnoticed.
    return amount() > 0 || dw_kssy_tc.row_count() > 0;
}

// cbx_2 keeps its state, as it is a stored preference and not part of the sale.
void tabpage_kssy::clear() {
    customer.clear();
    dw_kssy_tc.clear();
    em_xf_jine.set_text("");
    discount.clear();
    go_on();
}
