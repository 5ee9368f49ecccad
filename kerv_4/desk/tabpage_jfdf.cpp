/*
 * Exchanges goods for member points: a product chosen from the list becomes a cart line or raises
 * one, the cart's cost in points is held against the member's score, and saving stores the
 * exchange. The first new line locks the customer and deleting the last one unlocks it, so a
 * filled cart stays with one member. The score is compared when a line is added or edited and
 * again on saving, because it can change elsewhere in between.
 */
#include "kerv_4/desk/tabpage_jfdf.h"

#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/exchange.h"
#include "kerv_4/settlement/receipt.h"

using host::decimal;

static constexpr const char *short_of_points = "会员积分不够兑换，请选择其他...",
                            *no_customer = "请选择会员信息后再消费 ...";

tabpage_jfdf::tabpage_jfdf(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    script_goods();
    script_cart();
    cb_jfdh_sk.clicked.extend([this] { save(); });
}

void tabpage_jfdf::clear() {
    customer.clear();
    sle_sp_jfdh_find.set_text("");
    dw_jfdh_01.reset();
    show_points();
    // Goods that are already listed are kept, so clearing after each exchange doesn't read them
    // again.
    if (dw_jfdh_02.row_count() == 0)
        dw_jfdh_02.read();
    go_on();
}

void tabpage_jfdf::fit_height(int height) {
    // With a height of 2000 the lists become 1460 high, the bar starts at 1695 and its controls at
    // 1760.
    for (auto* list : std::initializer_list<host::control*>{&dw_jfdh_01, &dw_jfdh_member_find})
        list->set_height(height - 540);
    side.fit(room(), height, height - 540);
    rr_jfdh.set_y(height - 305);
    for (auto* part : std::initializer_list<host::control*>{&st_jfdh01, &em_jfdh_jine, &cb_jfdh_sk, &cbx_jf_print})
        part->set_y(height - 240);
}

void tabpage_jfdf::script_goods() {
    dw_jfdh_02.follow(sle_sp_jfdh_find, cb_all_jfdh_cp, "没有可以兑换的商品/项目，请选择其他...");
    dw_jfdh_02.chosen.extend([this](const decimal& id) {
        if (customer.served())
            return pick(id);
        customer.ask_for(no_customer);
        return false;
    });
    sle_sp_jfdh_find.on_enter([this] { dw_jfdh_02.take_found(); });
}

bool tabpage_jfdf::pick(const decimal& product_id) {
    // A product already in the cart is counted up. The goods are looked up, and a line added, when
    // count_up finds none.
    if (!dw_jfdh_01.count_up(product_id) && !wf_jfdh_find_cp(product_id))
        return false;
    // The line is searched by its id because the one counted up need not be the last.
    limit_points(dw_jfdh_01.find("product_id = " + product_id.to_text(), 1, dw_jfdh_01.row_count()));
    // limit_points may read the member again and find him deleted. The result depends on the
    // customer alone, not on whether the line survived.
    return customer.served().has_value();
}

bool tabpage_jfdf::wf_jfdh_find_cp(const decimal& product_id) {
    const auto found = goods_with_id(product_id);
    // A product that costs no points is treated like one that doesn't exist.
    if (!found || found->convert_point <= 0) {
        dw_jfdh_02.show_not_found();
        return false;
    }
    dw_jfdh_01.add(*found, found->member_price, found->convert_point);
    customer.lock();
    return true;
}

void tabpage_jfdf::script_cart() {
    dw_jfdh_01.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del")
            delete_line(row);
    });
    dw_jfdh_01.editchanged.extend([this](long line, const host::dwobject&, const QString&) { limit_points(line); });
}

void tabpage_jfdf::delete_line(long line) {
    dw_jfdh_01.delete_row(line);
    show_points();
    if (dw_jfdh_01.row_count() == 0)
        customer.unlock();
    go_on();
}

// The score at hand is compared first, and the member is read again when the cart exceeds it. With
// 500 points in the cart and a score of 450, a fresh score of 520 keeps the line and one of 480
// deletes it.
void tabpage_jfdf::limit_points(long line) {
    show_points();
    const auto points = dw_jfdh_01.points();
    // The cart has no customer any more when the member turned out to be deleted elsewhere.
    if (!customer.served() || points <= customer.served()->stay_score)
        return;
    const bool typing = dw_jfdh_01.has_focus();
    // The member may have got more points elsewhere.
    const auto whose = customer.read_again();
    if (!whose && customer.served() && typing)  // not read: the line stays until saving asks again
        dw_jfdh_01.set_focus();
    if (!whose || points <= whose->stay_score)
        return;
    // Deleting first means that the points shown behind the message no longer include this line.
    delete_line(line);
    host::message_box("提示：", short_of_points);
}

void tabpage_jfdf::show_points() {
    em_jfdh_jine.set_text(dw_jfdh_01.points().to_text());
}

void tabpage_jfdf::save() {
    const auto points = dw_jfdh_01.points();
    if (!dw_jfdh_01.check() || points <= 0)
        return;
    if (!customer.served())
        return customer.ask_for(no_customer);
    const auto whose = customer.read_again();
    if (!whose)
        return;
    if (whose->stay_score < points)
        return void(host::message_box("提示：", short_of_points));
    // Without an id nothing was stored, and the cart stays as it is for another attempt.
    const auto id = store_exchange({dw_jfdh_01, *whose, points});
    if (!id)
        return;
    // The page can be emptied before printing, since the receipt takes its values from whose and
    // id.
    clear();
    if (cbx_jf_print.checked())
        receipt{exchange_document, whose->id, ls_job_number, *id}.print();
    host::message_box("提示", "兑换成功 ...");
}
