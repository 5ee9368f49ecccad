#include "kerv_4/settlement/w_syqt_syjz.h"

#include "host/system/digest.h"
#include "host/system/registry.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv/password.h"
#include "kerv_4/desk/order_header.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/settlement/bookings.h"
#include "kerv_4/settlement/f_member.h"
#include "kerv_4/settlement/sale_receipt.h"
#include "zu_base/common/placeholder.h"

using host::decimal;

static constexpr int cash = 2, balance = 8;  // what the database calls them

w_syqt_syjz::w_syqt_syjz()
    : w_autosize_other{{.height = 1756,
                        .title = "收银结账",
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}},
      sale_{host::the<w_index_syqt>()->tab_1.tabpage_syjz} {
    dw_1.constructor.extend([this] { dw_1.set_transaction(sqlca2); });
    open.extend([this] {
        QString print;
        host::registry_get(preferences, "sk_print", print);
        cbx_print.set_checked(print == "t");
        li_jine_ins = host::number(sale_.em_jine.text()).round(2);
        if (for_member())
            list_coupons();
        else
            rb_ye.set_enabled(false);
        auto& usual = for_member() ? rb_ye : rb_xj;
        usual.set_checked(true);
        usual.clicked();
    });

    cbx_print.clicked.extend([this] { host::registry_set(preferences, "sk_print", cbx_print.checked() ? "t" : "f"); });
    cb_close.clicked.extend([this] { host::close(*this); });
    cb_1.clicked.extend([this] { confirm(); });
    sle_remark.getfocus.extend([this] { swap_placeholder(sle_remark, remark_hint); });

    rb_xj.clicked.extend([this] {
        choose_means(cash, "现金支付：");
        st_3.set_text("找零金额：");
        em_zl.set_text("");
        focus_entry();
    });
    rb_ye.clicked.extend([this] {
        choose_means(balance, "会员卡扣款：");
        st_3.set_text("扣卡后余额：");
        show_balance();
        focus_entry();
    });
    rb_wx.clicked.extend([this] { choose_means(4, "微信收款"); });
    rb_zfb.clicked.extend([this] { choose_means(5, "支付宝收款"); });
    rb_yhk.clicked.extend([this] { choose_means(6, "银行卡收款"); });
    rb_qt.clicked.extend([this] { choose_means(7, "其他收款"); });
    em_fk.ue_editchange.extend([this] { em_zl.set_text((host::number(em_fk.text()) - due()).to_text()); });

    st_yhq.clicked.extend([this] {
        if (st_yhq.text().isEmpty())
            return;
        dw_yhq.show();
        dw_yhq.set_focus();
    });
    dw_yhq.clicked.extend([this](int, int, long, const host::dwobject& dwo) {
        if (dwo.name != "b_exit")
            return;
        dw_yhq.hide();
        focus_entry();
    });
    dw_yhq.doubleclicked.extend([this](int, int, long row, const host::dwobject&) { choose_coupon(row); });
    dw_yhq.kdr_dwnprocessenter.extend([this] {
        choose_coupon(dw_yhq.row());
        return 1;
    });
}

host::design w_syqt_syjz::row_frame(int y) {
    return {.x = 59,
            .y = y,
            .width = 2286,
            .height = 156,
            .backcolor = host::white,
            .border = true,
            .bordercolor = host::rgb(166, 202, 240)};
}

host::design w_syqt_syjz::row_label(int y, const char* text) {
    return {.x = 142,
            .y = y,
            .width = 777,
            .height = 76,
            .text = text,
            .textsize = 12,
            .facename = "宋体",
            .backcolor = host::white};
}

host::design w_syqt_syjz::means(int x, int y, const char* text) {
    return {.x = x,
            .y = y,
            .width = 457,
            .height = 96,
            .text = text,
            .taborder = 60,
            .textsize = 11,
            .facename = "宋体",
            .backcolor = host::white};
}

decimal w_syqt_syjz::from_balance() const {
    return rb_ye.checked() ? due() : 0;
}

decimal w_syqt_syjz::points() const {
    return li_many_cost > 0 ? (due() / li_many_cost).round(0) : 0;
}

void w_syqt_syjz::list_coupons() {
    dw_yhq.retrieve(li_company_id, sale_.dw_hyxx.member_id());
    if (dw_yhq.row_count() > 0)
        st_yhq.set_text(QString{"优惠券%1张"}.arg(dw_yhq.row_count()));
}

void w_syqt_syjz::choose_coupon(long row) {
    if (row < 1)
        return;
    if (!(due() >= dw_yhq.item_number(row, u"coupon_condition"))) {
        host::message_box("提示：", "您选择的优惠券不符合使用条件 ...");
        return dw_yhq.set_focus();
    }
    li_coupon_id_ins = dw_yhq.item_number(row, u"id");
    // Nobody is paid for buying.
    li_qdk_ins = std::min(dw_yhq.item_number(row, u"coupon_money"), li_jine_ins);
    st_yhq_js.set_text("券抵扣" + host::format(li_qdk_ins, u"#######"));
    show_due();
    if (rb_ye.checked())
        show_balance();
    dw_yhq.hide();
    focus_entry();
}

void w_syqt_syjz::choose_means(int pay_id, const char* label) {
    li_pay_id_ins = pay_id;
    st_2.set_text(label);
    em_fk.set_displayonly(pay_id != cash);
    const auto show_row = [](bool on, std::initializer_list<host::control*> row) {
        for (auto* one : row) one->set_visible(on);
    };
    show_row(pay_id == cash || pay_id == balance, {&st_3, &em_zl});
    show_row(pay_id == balance, {&st_pass, &st_4, &sle_pass});
    if (pay_id != balance)
        st_yk.set_text("");
    show_due();
}

void w_syqt_syjz::show_due() {
    em_yfj.set_text(due().to_text());
    em_fk.set_text(em_yfj.text());
    em_fk.ue_editchange();
}

void w_syqt_syjz::show_balance() {
    const auto left = sale_.dw_hyxx.item_number(1, u"stay_money") - due();
    if (left < 0)
        st_yk.set_text(short_of_money);
    else
        em_zl.set_text(left.to_text());
}

void w_syqt_syjz::focus_entry() {
    if (li_pay_id_ins == balance)
        sle_pass.set_focus();
    else if (li_pay_id_ins == cash)
        em_fk.set_focus();
    else
        cb_1.set_focus();
}

void w_syqt_syjz::confirm() {
    // Once the sale is stored the desk is empty, though this window stays until its message has been read.
    if (sale_.dw_syjz_1.row_count() == 0)
        return;
    const auto refuse = [](const char* text) { host::message_box("提示：", text); };
    if (for_member()) {
        sqlca.revive();
        if (!f_member(sale_.dw_hyxx.member_id()))
            return refuse("会员资料读取失败，请稍后重试 ...");
    }
    if (rb_xj.checked() && host::number(em_fk.text()) - due() >= 10'000'000) {  // a bar code
        refuse("现金金额不正确。如需添加商品，请先取消结账再扫码 ...");
        rb_xj.clicked();
        return;
    }
    if (rb_ye.checked()) {
        if (st_yk.text() == short_of_money || li_stay_money < due())
            return refuse("该会员余额不足，请选择其他支付方式 ...");
        if (!host::same_digest(ls_member_password, password_digest(sle_pass.text()))) {
            refuse("会员密码错误，请重新录入");
            sle_pass.set_text("");
            return sle_pass.set_focus();
        }
    }
    wf_update01();
}

void w_syqt_syjz::wf_update01() {
    kdr_u_dw &cart = sale_.dw_syjz_1, &waiting = sale_.dw_gdan;
    const bool resumed = waiting.row_count() > 0;
    if (!for_member())
        li_sex = 0;
    const decimal member_id = for_member() ? li_memberid : 0, sex = li_sex.to_integer();
    std::optional<decimal> id;

    host::operation sale{sqlca, sqlca2};
    if (resumed)
        sale.step("收款失败，该挂单可能已经结账或删除 ...", [&] {
            const auto order = waiting.item_number(waiting.row(), u"id");
            return claim_order(order) &&
                   read_waiting_order(dw_1, order, waiting.item_text(waiting.row(), u"order_number"));
        });
    sale.step("收款失败，错误码 01 ...", [&] {
        if (!resumed) {
            dw_1.reset();
            start_order(dw_1, member_id, sex);
        }
        enter_cart(dw_1, cart, li_jine_ins);
        enter(dw_1, {{u"order_status", 1},
                     {u"member_id", member_id},
                     {u"sex", sex},
                     {u"coupon_id", li_coupon_id_ins},
                     {u"coupon_money", li_qdk_ins},
                     {u"use_balance", from_balance()},
                     {u"pay_money", due() - from_balance()},
                     {u"pay_id", li_pay_id_ins},
                     {u"remark", sle_remark.text() == remark_hint ? "" : sle_remark.text()},
                     {u"give_score", points()},
                     {u"createtime", ls_today}});
        id = save_order(dw_1);
        return id.has_value();
    });
    sale.step("收款失败，错误码 02 ...", [&] { return save_lines(cart, *id); });
    wf_update_member(sale, id);
    wf_update_coupon(sale);
    save_commissions(sale, sale_.dw_sy_tc, id, 1);
    wf_kc(sale, id);
    if (!sale.finish())
        return;

    host::the<w_index_syqt>()->st_new.clicked();
    if (cbx_print.checked())
        print_sale_receipt(*id, member_id);
    host::message_box("提示", "收款成功 ...");
    cb_close.clicked();
}

void w_syqt_syjz::wf_update_member(host::operation& sale, const std::optional<decimal>& order_id) {
    if (!for_member())
        return;
    const auto& cart = sale_.dw_syjz_1;
    if (cart.find("product_type = 2", 1, cart.row_count()) > 0)
        sale.step("收款失败，错误码 03 ...", [&] { return issue_count_cards(li_memberid, *order_id); });
    sale.step("收款失败，错误码 04 ...", [&] {
        return add_to_member({.total_pay = due(),
                              .use_money = from_balance(),
                              .stay_money = -from_balance(),
                              .all_score = points(),
                              .stay_score = points()});
    });
    if (li_many_cost > 0)
        sale.step("收款失败，错误码 05 ...", [&] {
            return record_points({.member_id = li_memberid,
                                  .order_id = *order_id,
                                  .score_count = points(),
                                  .score_name = "消费送积分",
                                  .score_status = 1,
                                  .record_status = 1});
        });
}

void w_syqt_syjz::wf_update_coupon(host::operation& sale) {
    if (li_coupon_id_ins > 0)
        sale.step("收款失败，错误码 06 ...", [&] { return use_coupon(li_coupon_id_ins); });
}

void w_syqt_syjz::wf_kc(host::operation& sale, const std::optional<decimal>& order_id) {
    sale.step("收款失败，错误码 07 ...", [&] { return take_from_stock(*order_id); });
}
