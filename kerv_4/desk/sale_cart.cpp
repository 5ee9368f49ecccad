/*
 * Holds the lines of a sale and keeps their amounts right. A change to a quantity or price ends in
 * reckon(), which derives the money, profit and points of the line and raises reckoned so that the
 * page can follow. reprice() switches lines between retail and member prices, and lines() gives a
 * copy of them for the commissions. check() has to pass before the cart is used, as an amount may
 * be null until then.
 */
#include "kerv_4/desk/sale_cart.h"

#include <algorithm>

#include "host/system/settings.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/read_number.h"

using host::decimal;

sale_cart::sale_cart(host::container& parent, const host::design& placed, const host::data_design& own)
    : kdr_u_dw{parent, placed, own} {
    editchanged.extend([this](long line, const host::dwobject&, const QString&) {
        // What is typed is still in the edit control; it has to be accepted first, or reckon()
        // would read the old figure.
        accept_text();
        reckon(line);
    });
    // On the next line, the code that is scanned next would become the quantity.
    kdr_dwnprocessenter.extend([this] {
        if (accept_aloud())
            dynamic_cast<sheet_page&>(this->parent()).go_on();
        return 1;
    });
    // After a click beside the lines no cell would take what is typed.
    clicked.extend([this](int, int, long line, const host::dwobject&) {
        if (line == 0)
            dynamic_cast<sheet_page&>(this->parent()).go_on();
    });
}

void sale_cart::add(const goods& one, const decimal& price, const decimal& points) {
    const long line = insert_row();
    set_items(line, {{u"company_id", li_company_id},
                     {u"store_id", li_store_id},
                     {u"from_store_id", 0},
                     {u"product_id", one.id},
                     {u"images_id", one.images_id},
                     {u"buy_price", one.buy_price},
                     {u"product_price", price},
                     {u"product_name", one.product_name},
                     {u"product_images", host::installation().picture_address + "/uploads/images/"},
                     {u"product_number", 1},
                     {u"product_score_one", points},
                     {u"product_type", one.product_type},
                     {u"is_appoint", answer::no},
                     {u"createtime", f_today()}});
    // Goods, and whatever has a term of 0, get no last day; a service with a term of 30 ends 30
    // days from today. Other combinations leave the date unset.
    if (one.expire_day == 0 || one.product_type == product_type::goods)
        set_item(line, u"expire_time", no_last_day);
    else if (one.expire_day > 0 && one.product_type == product_type::service)
        set_item(line, u"expire_time", host::today().addDays(one.expire_day.to_integer()));
    reckon(line);
    go_to(line);
}

void sale_cart::go_to(long line) {
    scroll_to_row(line);
    set_column(layout().column_number(u"product_number"));
}

// Gives false when the product isn't in the cart, so that the caller can add it. An emptied
// quantity starts again at 1.
bool sale_cart::count_up(const decimal& product_id) {
    for (long line = 1; line <= row_count(); ++line)
        if (item_number(line, u"product_id") == product_id) {
            const auto number = item_number(line, u"product_number");
            set_item(line, u"product_number", number.is_null() ? 1 : number + 1);
            reckon(line);
            go_to(line);
            return true;
        }
    return false;
}

void sale_cart::reprice(bool walk_in) {
    const auto column = walk_in ? u"retail_price" : u"member_price";
    const auto follow = [&](long line) {
        const auto price = item(line, column);
        set_items(line, {{u"product_price", price}, {u"listed_price", price}});
        reckon(line);
    };
    std::vector<long> unclear;
    QStringList prices;
    for (long line = 1; line <= row_count(); ++line) {
        // With a retail price of 10 and a member price of 8, a line at its listed price of 10
        // becomes 8, and one typed as 9 stays. A line without a listed price can't tell whether
        // its price was typed, so it is kept for the question if it differs from the new price.
        const auto price = item_number(line, u"product_price"), listed = item_number(line, u"listed_price");
        if (price == listed) {
            follow(line);
        } else if (listed.is_null() && item_number(line, column) != price) {
            unclear.push_back(line);
            prices +=
                item_text(line, u"product_name") + "：" + amount_text(price) + "，现价 " + item_text(line, column);
        }
    }
    constexpr int shown = 15;  // more would not fit on a small screen
    // Just the message is cut: 20 unclear lines show 15 and a count of 20, and a yes changes all
    // 20.
    if (prices.size() > shown)
        prices = prices.mid(0, shown) << QString{"…… 共 %1 项"}.arg(prices.size());
    if (!unclear.empty() &&
        host::message_box(
            "提示",
            QString{"以下商品的单价不是现在的%1，改为%1吗 !\n"}.arg(walk_in ? "零售价" : "会员价") + prices.join('\n'),
            host::icon::question, host::buttons::yes_no, 2) == 1)
        std::ranges::for_each(unclear, follow);
}

void sale_cart::reckon(long line) {
    const auto number = item_number(line, u"product_number"), price = item_number(line, u"product_price");
    // An amount beyond the limit becomes null, which check() finds and refuses.
    const auto storable = [](const decimal& amount) { return abs(amount) > largest_amount ? decimal::null() : amount; };
    // For example, 3 pieces at 10, bought at 6 and worth 2 points each, give money 30, profit 12
    // and 6 points.
    set_items(line, {{u"product_money", storable(number * price)},
                     {u"profit_money", storable((price - item_number(line, u"buy_price")) * number)},
                     {u"product_score_all", item_number(line, u"product_score_one") * number}});
    reckoned();
}

decimal sale_cart::sum(QStringView column) const {
    decimal sum;
    // A line whose figure is null is left out; the others still count.
    for (long line = 1; line <= row_count(); ++line)
        if (const auto figure = item_number(line, column); !figure.is_null())
            sum += figure;
    return sum;
}

std::vector<commission_line> sale_cart::lines() const {
    std::vector<commission_line> lines;
    // The row id is used since a line number changes when a line above is deleted;
    // commission_list::follow() finds its lines by this id.
    for (long line = 1; line <= row_count(); ++line)
        lines.push_back({.id = row_id(line),
                         .product = item_number(line, u"product_id"),
                         .name = item_text(line, u"product_name"),
                         .money = item_number(line, u"product_money"),
                         .type = item_number(line, u"product_type"),
                         .number = item_number(line, u"product_number")});
    return lines;
}

bool sale_cart::check() {
    const bool accepted = accept_text() == 1;
    const auto first = [&](const QString& fault) { return find(fault, 1, row_count()); };
    static const auto wrong_number =
        QString{"isnull(product_number) or product_number < 1 or product_number > %1"}.arg(largest_number);
    const long number = first(wrong_number),
               price = first("isnull(product_price) or product_price < 0 or isnull(product_money)");
    // Each line can be right while the total is too large; then the message appears, but no line
    // is singled out.
    if (accepted && number < 1 && price < 1 && total() <= largest_amount)
        return confirm(u"product_number", unusual::pieces, u"数量 #,##0") &&
               confirm(u"product_price", unusual::amount, u"单价 #,##0.00 元");
    host::message_box("提示：", "商品的数量或单价不正确，请修改后再操作 ...");
    if (accepted && (number > 0 || price > 0)) {
        // A wrong quantity goes before a wrong price, even when it is on a later line.
        scroll_to_row(number > 0 ? number : price);
        set_column(layout().column_number(number > 0 ? u"product_number" : u"product_price"));
    }
    set_focus();
    return false;
}

bool sale_cart::confirm(QStringView column, int limit, QStringView shown) {
    for (long line = 1; line <= row_count(); ++line)
        if (const auto figure = item_number(line, column); figure >= limit) {
            // The line is brought into view before the question about it. A no leads to its cell
            // and ends the check; a yes goes on to the next line.
            scroll_to_row(line);
            if (!confirm_figure(figure, shown)) {
                turn_to(column);
                return false;
            }
        }
    return true;
}
