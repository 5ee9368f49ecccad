/*
 * Lets a member spend uses of count cards. The cards are in dw_ckkj_02; a pick takes one use
 * there, adds it to the card's line in dw_ckkj_01 and lets the commissions follow the new lines.
 * Until save() hands the lists to store_card_use, the picks exist only on the page, so
 * pick_again() can undo them by reading the cards again. Picking locks the customer, so that the
 * lines and the member stay together.
 */
#include "kerv_4/desk/tabpage_ckkj.h"

#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/card_use.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/settlement/receipt.h"
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"

using host::decimal;

tabpage_ckkj::tabpage_ckkj(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    // The document is named after its first line: a click on a heading must not sort the lines.
    dw_ckkj_01.constructor.replace([] {});

    dw_ckkj_02.doubleclicked.extend([this](int, int, long row, const host::dwobject&) { pick(row); });
    // Focus leaves the cards only after a successful pick, but 1 is returned either way.
    dw_ckkj_02.kdr_dwnprocessenter.extend([this] {
        if (pick(dw_ckkj_02.row()))
            host::press_tab();
        return 1;
    });
    dw_ckkj_01.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del")
            pick_again();
        else if (dwo.name == "p_ygtc")
            host::open<w_syqt_tc_ckkj>(dw_ckkj_tc, lines(), row);
    });
    cb_ckkj.clicked.extend([this] { save(); });
    // Enter on a card leads to this button: ↓ goes on with the next card.
    cb_ckkj.ue_keydown.extend([this](int key, unsigned long) {
        if (key != host::arrow_down || dw_ckkj_02.row_count() == 0)
            return false;
        dw_ckkj_02.scroll_to_row(dw_ckkj_02.row() + 1);
        dw_ckkj_02.set_focus();
        return true;
    });
}

void tabpage_ckkj::clear() {
    customer.clear();
    go_on();
}

void tabpage_ckkj::fit_height(int height) {
    // Both lists start at y 192 in the same place and get the same height: on a page of 2000 they
    // are 1460 high and end at 1652, above the bar at 1695.
    for (kdr_u_dw* list : std::initializer_list<kdr_u_dw*>{&dw_ckkj_01, &dw_member_ckkj_find})
        list->set_height(height - 540);
    side.fit(room(), height, height - 540);
    rr_ckkj.set_y(height - 305);
    for (auto* part : std::initializer_list<host::control*>{&cbx_ck_print, &cb_ckkj}) part->set_y(height - 240);
}

bool tabpage_ckkj::read_cards(const decimal& member_id) {
    // A result below 0 is a failed read. Like 0 it gives false, which also answers the customer
    // choice when it asks whether a member is accepted.
    const long cards = dw_ckkj_02.retrieve(li_company_id, member_id);
    if (cards > 0)
        dw_ckkj_02.show();
    else if (cards == 0 || !dw_ckkj_02.visible())  // a visible list shows the error itself
        host::message_box("提示：", cards == 0 ? "该会员无剩余次卡..." : "次卡资料读取失败，请稍后重试 ...");
    return cards > 0;
}

bool tabpage_ckkj::pick(long row) {
    if (row < 1)
        return false;
    const auto& card = [&](QStringView column) { return dw_ckkj_02.item_number(row, column); };
    // Worked out before anything changes, so a refusal leaves the lists as they were. A card with
    // 1 use left gives 0 and is taken; one with 0 left gives -1 and is refused.
    const auto left = card(u"surplus_count") - 1;
    if (left < 0) {
        host::message_box("提示：", "该服务次卡数量为 0 ，不能继续扣减 ...");
        return false;
    }

    customer.lock();
    // A card has one line however often it is picked. A new line starts with count 0, so the steps
    // below treat first and later picks alike.
    long line = dw_ckkj_01.find("card_id = " + card(u"id").to_text(), 1, dw_ckkj_01.row_count());
    if (line < 1) {
        line = dw_ckkj_01.insert_row();
        dw_ckkj_01.set_items(line, {{u"card_id", card(u"id")},
                                    {u"product_id", card(u"product_id")},
                                    {u"count", 0},
                                    {u"card_name", dw_ckkj_02.item(row, u"card_name")},
                                    {u"card_money", card(u"card_money")},
                                    {u"total_count", card(u"all_count")},
                                    {u"createtime", f_today()}});
    }
    // For a card with 3 uses left and card_money 50, the first pick gives count 1, order_money 50
    // and 2 left; the second gives 2, 100 and 1.
    const auto count = dw_ckkj_01.item_number(line, u"count") + 1;
    dw_ckkj_01.set_items(line,
                         {{u"count", count}, {u"order_money", card(u"card_money") * count}, {u"surplus_count", left}});
    dw_ckkj_02.set_items(row, {{u"surplus_count", left}, {u"picked", card(u"picked") + 1}});
    dw_ckkj_tc.follow(lines());
    return true;
}

std::vector<commission_line> tabpage_ckkj::lines() const {
    std::vector<commission_line> lines;
    for (long line = 1; line <= dw_ckkj_01.row_count(); ++line)
        lines.push_back({.id = dw_ckkj_01.item_number(line, u"card_id"),
                         .product = dw_ckkj_01.item_number(line, u"product_id"),
                         .name = dw_ckkj_01.item_text(line, u"card_name"),
                         .money = dw_ckkj_01.item_number(line, u"order_money"),
                         .type = product_type::card_use,
                         .number = dw_ckkj_01.item_number(line, u"count")});
    return lines;
}

void tabpage_ckkj::pick_again() {
    if (host::message_box("提示", "确定删除重新选择吗 !", host::icon::question, host::buttons::yes_no) != 1)
        return;
    dw_ckkj_01.reset();
    dw_ckkj_tc.clear();
    // pick() locked the customer; with no lines left, another may be chosen.
    customer.unlock();
    read_cards(customer.served().value().id);
    go_on();
}

void tabpage_ckkj::save() {
    if (dw_ckkj_01.row_count() == 0)
        return refuse("请选择需扣减的服务项目再操作 ...", *next_entry());
    // A copy, because clear() runs before the receipt needs the member's id.
    const member whose = customer.served().value();
    // Without an id the page is not cleared, so the picks are still there for another try.
    const auto id = store_card_use({dw_ckkj_01, dw_ckkj_tc, dw_ckkj_02, whose});
    if (!id)
        return;
    clear();
    if (cbx_ck_print.checked())
        receipt{card_document, whose.id, ls_job_number, *id}.print();
    host::message_box("提示：", "扣减成功 ...");
}
