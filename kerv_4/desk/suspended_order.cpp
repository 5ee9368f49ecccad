/*
 * Moves a sale between the sale page and the database. suspend_order stores the header first,
 * because the lines and commissions are stored under its id, and runs the parts as steps of one
 * operation. resume_order goes the other way and empties the page if a read fails. Between the
 * two, a row in the header list is what tells a resumed order from a new sale.
 */
#include "kerv_4/desk/suspended_order.h"

#include "host/database/operation.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/desk/order_header.h"
#include "kerv_4/settlement/f_member.h"

using host::decimal;

/// The customer's number; null when the member cannot be read.
static decimal customer(const tabpage_syjz& page) {
    if (page.st_zt.text() == tabpage_syjz::walk_in) {
        // start_order is given li_sex afterwards; without this a walk-in would be stored with the
        // value left from an earlier customer.
        li_sex = 0;
        return 0;
    }
    return f_member(page.dw_hyxx.member_id()) ? li_memberid : decimal::null();
}

void suspend_order(tabpage_syjz& page) {
    if (host::message_box("提示", "确定挂单操作吗 !", host::icon::question, host::buttons::yes_no) != 1)
        return;
    kdr_u_dw &header = page.dw_gdan, &cart = page.dw_syjz_1, &commissions = page.dw_sy_tc;
    const auto due = host::number(page.em_jine.text());
    if (due <= 0 || cart.row_count() == 0) {
        host::message_box("提示：", "请录入单据后再挂单 ...");
        page.dw_spxx.set_focus();
        return;
    }

    const bool resumed = header.row_count() > 0;
    std::optional<decimal> id;
    host::operation order{sqlca, sqlca2};
    order.step("挂单失败，错误码 01 ...", [&] {
        const auto member_id = customer(page);
        if (member_id.is_null() || (resumed && !claim_order(header.item_number(header.row(), u"id"))))
            return false;
        if (!resumed)
            start_order(header, member_id, li_sex);
        enter_cart(header, cart, due);
        id = save_order(header);
        return id.has_value();
    });
    order.step("挂单失败，错误码 02 ...", [&] { return save_lines(cart, *id); });
    save_commissions(order, commissions, id, 2);
    if (!order.finish()) {
        // A header row left behind would make the next attempt take this unsaved sale for a
        // resumed order.
        if (!resumed)
            header.reset();
        return;
    }
    host::message_box("提示", "挂单成功 ...");
    page.clear();
    page.sle_member.set_focus();
}

bool resume_order(tabpage_syjz& page, const decimal& id, const QString& order_number) {
    kdr_u_dw &header = page.dw_gdan, &cart = page.dw_syjz_1, &commissions = page.dw_sy_tc;
    const auto read = [&] {
        if (!read_waiting_order(header, id, order_number))
            return false;
        const long row = header.row();
        page.sle_youhui.set_text(header.item_text(row, u"reduce_money"));
        page.em_jine.set_text(header.item_text(row, u"pay_money"));
        cart.set_transaction(sqlca2);
        // An order without lines counts as unreadable. Commissions may be missing, so below only a
        // negative result fails.
        if (cart.retrieve(id, li_company_id) < 1)
            return false;

        commissions.retrieve_child(u"employee_id", {li_company_id, li_store_id});
        commissions.set_transaction(sqlca2);
        if (commissions.retrieve(li_company_id, id) < 0)
            return false;
        commissions.set_visible(commissions.row_count() > 0);

        const auto member_id = header.item_number(row, u"member_id");
        // Number 0 stands for a walk-in, just as customer() returns it, so no member is looked up
        // then.
        page.cbx_sk.set_checked(member_id == 0);
        page.st_zt.set_text(member_id == 0 ? tabpage_syjz::walk_in : tabpage_syjz::member);
        return member_id == 0 || page.dw_hyxx.show_member(member_id);
    };
    if (read())
        return true;
    page.clear();
    return false;
}
