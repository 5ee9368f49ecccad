/*
 * Sells goods: a customer is chosen, the cart is filled from the list or by code, and the sale is
 * then paid or suspended. The customer comes first because he decides which price a line gets.
 * Changes of the cart reach the commissions and the discount through follow_cart, and both ways of
 * finishing take the page's content from entered(). A resumed order is remembered in resumed_ and
 * handed on with the sale until clear() forgets it.
 */
#include "kerv_4/desk/tabpage_syjz.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/list_buffer.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"

using host::decimal;

tabpage_syjz::tabpage_syjz(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    script_goods();
    script_cart();
    script_payment();
}

void tabpage_syjz::clear() {
    customer.clear();
    sle_sp_find.set_text("");
    dw_syjz_1.reset();
    dw_sy_tc.clear();
    // Otherwise the next sale would be handed on as a change of the order resumed before.
    resumed_.reset();
    discount.clear();
    if (dw_spxx.row_count() == 0)
        dw_spxx.read();
    go_on();
}

void tabpage_syjz::fit_height(int height) {
    for (kdr_u_dw* list : std::initializer_list<kdr_u_dw*>{&dw_syjz_1, &dw_member_find}) list->set_height(height - 540);
    side.fit(room(), height, height - 290);
    rr_syjz2.set_y(height - 305);
    // With a height of 2000 the bar starts at 1695, the buttons at 1745 and the entries at 1760.
    // The buttons are 108 high and the amount 92, hence the higher start.
    for (auto* button : {&cb_jz, &cb_gd}) button->set_y(height - 255);
    for (auto* part : std::initializer_list<host::control*>{&sle_youhui, &sle_zk, &st_2, &em_jine})
        part->set_y(height - 240);
}

bool tabpage_syjz::has_customer() {
    if (customer.served())
        return true;
    customer.ask_for("请选择【会员】消费还是【散客】消费 ...");
    return false;
}

void tabpage_syjz::script_goods() {
    dw_spxx.follow(sle_sp_find, cb_all_cp, "无该产品信息，请添加后再开单操作 ...");
    // The order of the conditions matters: without a customer nothing is added, and a new line is
    // tried when the cart has none to count up.
    dw_spxx.chosen.extend(
        [this](const decimal& id) { return has_customer() && (dw_syjz_1.count_up(id) || wf_find_cp(id)); });
    sle_sp_find.on_enter([this] {
        if (!sle_sp_find.text().isEmpty())
            cbx_1.checked() ? sell(sle_sp_find.text()) : dw_spxx.take_found();
    });
    cbx_1.clicked.extend([this] {
        sle_sp_find.set_plain(cbx_1.checked());
        sle_sp_find.set_hint(cbx_1.checked() ? "扫码模式是扫码枪扫商品条码" : goods_list::hint);
        // Text typed for a search is no code, and a code is no search, so a change of mode empties
        // the box.
        sle_sp_find.set_text("");
        turn_to(sle_sp_find);
    });
}

void tabpage_syjz::sell(const QString& code) {
    if (!has_customer())
        return;
    const auto found = goods_with_code(code);
    // A code that could not be read stays in the box for the next Enter. Otherwise the box is ready for the next code.
    sle_sp_find.set_text(!found && sqlca.read_failed() ? code : "");
    go_on();
    if (!found)
        return dw_spxx.show_not_found(code);
    // The cart is searched by id, not by code. Scanning the same article twice therefore raises
    // its line instead of adding another.
    if (!dw_syjz_1.count_up(found->id))
        add_line(*found);
}

void tabpage_syjz::script_cart() {
    dw_syjz_1.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del")
            delete_line(row);
        else if (dwo.name == "p_ygtc")
            host::open<w_syqt_tc_sy>(dw_sy_tc, dw_syjz_1.lines(), row);
    });
    dw_syjz_1.reckoned.extend([this] { follow_cart(); });
}

void tabpage_syjz::delete_line(long line) {
    dw_syjz_1.delete_row(line);
    follow_cart();
    if (dw_syjz_1.row_count() == 0) {
        // An empty page looks new, but what is sold next would replace the content of the resumed order.
        if (resumed_ && host::message_box("提示", "挂单的商品已全部删除，继续修改该挂单吗 !", host::icon::question,
                                          host::buttons::yes_no, 2) != 1)
            return clear();
        // Reached with an ordinary cart, or when the user goes on with the resumed order. In the
        // second case resumed_ stays set, and the next goods go into that order.
        customer.unlock();
    }
    go_on();
}

void tabpage_syjz::follow_cart() {
    dw_sy_tc.follow(dw_syjz_1.lines());
    discount.follow();
}

bool tabpage_syjz::wf_find_cp(const decimal& product_id) {
    const auto found = goods_with_id(product_id);
    if (found)
        add_line(*found);
    else
        dw_spxx.show_not_found();
    return found.has_value();
}

// A customer must be served, since the price depends on him: with a retail price of 50 and a
// member price of 45, a walk-in customer's line gets 50. Both the list and the code entry ask
// has_customer first.
void tabpage_syjz::add_line(const goods& one) {
    const auto& price = customer.served()->walk_in() ? one.retail_price : one.member_price;
    dw_syjz_1.add(one, price);
    // The new line is the last one, so row_count() is its row.
    dw_syjz_1.set_items(
        dw_syjz_1.row_count(),
        {{u"listed_price", price}, {u"retail_price", one.retail_price}, {u"member_price", one.member_price}});
    customer.lock();
}

void tabpage_syjz::script_payment() {
    for (auto* box : {&sle_youhui, &sle_zk})
        box->on_enter([this] {
            // A scanned code is refused here: the next article would empty the box, and nobody would miss the first.
            if (discount.check())
                cb_jz.set_focus();
            return true;
        });

    cb_gd.clicked.extend([this] {
        if (dw_syjz_1.check() && discount.check())
            suspend();
    });
    cb_jz.clicked.extend([this] {
        if (!has_customer())
            return;
        // An empty cart is refused with its own message before the lines and the discount are
        // checked.
        if (dw_syjz_1.row_count() == 0)
            return refuse("请选择消费商品/项目再结账...", sle_sp_find);
        if (!dw_syjz_1.check() || !discount.check())
            return;
        host::open<w_syqt_syjz>(entered(), [this] { clear(); });
    });
}

// value() throws when nobody is served, so both callers ask has_customer before they come here.
sale tabpage_syjz::entered() {
    return {.cart = dw_syjz_1,
            .commissions = dw_sy_tc,
            .customer = customer.served().value(),
            .due = discount.due(),
            .resumed = resumed_};
}

void tabpage_syjz::suspend() {
    if (host::message_box("提示", "确定挂单操作吗 !", host::icon::question, host::buttons::yes_no) != 1)
        return;
    if (discount.due() <= 0 || dw_syjz_1.row_count() == 0)
        return refuse("请录入单据后再挂单 ...", sle_sp_find);
    // When storing fails, the page keeps its content and the sale can be suspended again.
    if (!has_customer() || !suspend_sale(entered()))
        return;
    host::message_box("提示", "挂单成功 ...");
    clear();
}

// The steps build on each other: the commissions need the lines, and the discount needs their
// total. A failure at any step leaves the page half filled, which is why clear() follows.
bool tabpage_syjz::resume(suspended_order order) {
    const auto read = [&] {
        list_buffer header{"dw_dan_in01"};
        if (!read_order(header, order))
            return false;
        const long row = header.row();
        dw_syjz_1.set_transaction(sqlca2);
        // Fewer than one row covers both a failed read and an order without lines.
        if (dw_syjz_1.retrieve(order.id, li_company_id) < 1)
            return false;
        if (!dw_sy_tc.resume(order.id, dw_syjz_1.lines()))
            return false;
        // The discount is worked out from what was to be paid: lines of 200 and a pay_money of 180
        // show a discount of 20.
        discount.show(dw_syjz_1.total() - header.item_number(row, u"pay_money"));
        return customer.restore(header.item_number(row, u"member_id"));
    };
    // The order is remembered after everything was read, so a failed attempt can't be taken for a
    // resumed one.
    if (read())
        resumed_ = order;
    else
        clear();
    return resumed_.has_value();
}
