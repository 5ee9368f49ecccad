#include "kerv_4/desk/tabpage_kssy.h"

#include "host/system/registry.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"

using host::decimal;

static void refuse(const char* text, host::control& entry) {
    host::message_box("提示：", text);
    entry.set_focus();
}

tabpage_kssy::tabpage_kssy(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    cbx_2.clicked.extend([this] {
        ls_setmask = cbx_2.checked() ? "t" : "f";
        host::registry_set(preferences, "SetMask", ls_setmask);
        show_cents(cbx_2.checked());
    });
    em_xf_jine.ue_editchange.extend([this] {
        em_yf_jine.set_text(em_xf_jine.text());
        set_discount(0);
    });
    em_xf_jine.kdr_keydown.extend([this](int key, unsigned long) {
        if (key == host::key_enter)
            cb_kssy_sk.clicked();
    });
    script_discount();

    cb_1.clicked.extend([this] {
        if (due() <= 0)
            return refuse("无消费金额，不能选择提成员工 ...", em_xf_jine);
        host::open<w_syqt_tc_kssy>(dw_kssy_tc, due());
    });
    cb_kssy_sk.clicked.extend([this] {
        if (customer.who() == customer_choice::kind::nobody)
            return void(host::message_box("提示：", "请选择【会员】消费还是【散客】消费 ..."));
        if (amount() <= 0)
            return refuse("请输入消费金额...", em_xf_jine);
        if (!typed_by_hand(em_xf_jine))
            return;
        host::open<w_syqt_kssy>(quick_sale{dw_kssy_tc, customer.shown(), amount(), due()}, [this] { clear(); });
    });
}

void tabpage_kssy::script_discount() {
    sle_kssy_zk.ue_editchange.extend([this] {
        const auto percent = host::number(sle_kssy_zk.text());
        if (due() == 0 || percent <= 0)
            return;
        if (percent > 100)
            return sle_kssy_zk.set_text("100");
        if (amount() <= 0)
            return refuse("本单金额为0 无需填写打折 ...", sle_kssy_zk);
        const auto discount = amount() - (amount() * percent / 100).round(2);
        sle_kssy_youhui.set_text(discount.to_text());
        set_discount(discount);
    });
    sle_kssy_youhui.getfocus.extend([this] {
        if (!sle_kssy_youhui.text().isEmpty())
            sle_kssy_zk.set_text("");
    });
    sle_kssy_youhui.ue_editchange.extend([this] {
        if (sle_kssy_youhui.text().isEmpty())
            return set_discount(0);
        const auto discount = host::number(sle_kssy_youhui.text()).round(2);
        if (due() == 0)
            return;
        if (amount() <= 0)
            return refuse("本单金额为0 无需填写优惠金额 ...", sle_kssy_youhui);
        if (discount > amount())
            return refuse("优惠金额不能超出本单金额 ....", sle_kssy_youhui);
        set_discount(discount);
    });
}

decimal tabpage_kssy::amount() const {
    return host::number(em_xf_jine.text());
}

decimal tabpage_kssy::due() const {
    return amount() - discount_;
}

void tabpage_kssy::set_discount(const decimal& discount) {
    discount_ = discount;
    em_kssy_jine.set_text(due().to_text());
}

void tabpage_kssy::show_cents(bool on) {
    for (auto* box : std::initializer_list<host::edit_mask*>{&em_xf_jine, &em_yf_jine, &em_kssy_jine})
        box->set_mask(on ? "###,###,##0.00" : whole_amounts);
}

void tabpage_kssy::load() {
    if (ls_setmask == "t")
        show_cents(true);
}

void tabpage_kssy::fit_height(int height) {
    r_kssy01.set_height(height - 540);
    dw_kssy_tc.set_height(height - 1290);
    r_kssy02.set_y(height - 305);
    for (auto* part :
         std::initializer_list<host::control*>{&sle_kssy_youhui, &sle_kssy_zk, &st_kssy05, &em_kssy_jine, &cb_kssy_sk})
        part->set_y(height - 240);
}

bool tabpage_kssy::unsaved() const {
    return amount() > 0 || dw_kssy_tc.row_count() > 0;
}

void tabpage_kssy::clear() {
    customer.clear();
    dw_kssy_tc.clear();
    em_xf_jine.set_text("");
    sle_kssy_youhui.set_text("");
    sle_kssy_zk.set_text("");
    set_discount(0);
    em_xf_jine.set_focus();
}
