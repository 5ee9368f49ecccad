/*
 * Keeps the commission rows of a page in step with the lines that are sold. resume() reads stored
 * rows and works out again what the database doesn't hold: the line that each belongs to and the
 * rate that it came from. follow() then uses both, the line to find or delete a row and the rate
 * to reckon it anew. A row without a rate keeps its amount.
 */
#include "kerv_4/desk/commission_list.h"

#include <algorithm>
#include <map>

#include "kerv/globals.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/pages/sheet_page.h"

using host::decimal;

commission_list::commission_list(host::container& parent, const host::design& placed, const char* dataobject)
    : kdr_u_dw{parent,
               host::design{.width = 1253, .height = 816, .visible = false, .border = false}.with(placed),
               {.dataobject = dataobject, .hscrollbar = false}} {
    constructor.extend([this] {
        set_transaction(sqlca2);
        set_property("datawindow.readonly", true);
    });
    clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name != "p_del")
            return;
        delete_row(row);
        set_visible(row_count() > 0);
        dynamic_cast<sheet_page&>(this->parent()).go_on();
    });
}

void commission_list::clear() {
    reset();
    hide();
}

bool commission_list::resume(const decimal& order_id, const std::vector<commission_line>& sold) {
    const long rows = retrieve(li_company_id, order_id);
    set_visible(rows > 0);
    // No rows is a valid answer, an order without commissions; a negative count is a failed read
    // and gives false.
    if (rows < 1)
        return rows == 0;

    // The database doesn't store the line. Other programs may sell the same goods on several: then the amount tells.
    // Equal lines take turns, for each employee too: a line that is deleted has to take its commissions along.
    std::map<decimal, std::vector<decimal>> earners;  // by line
    for (long row = 1; row <= rows; ++row) {
        const auto product = item_number(row, u"product_id"), money = item_number(row, u"money"),
                   employee = item_number(row, u"employee_id");
        // The tuple compares the product first, then the amount, then how rarely this employee and
        // lastly anyone already has the line; of equals the first wins. With two equal lines A and
        // B and rows for employees 1, 2, 1, 2, the choice is A, B, B, A, so each line gets both
        // employees.
        const auto line = std::ranges::max_element(sold, {}, [&](const commission_line& one) {
            const auto& others = earners[one.id];
            return std::tuple{one.product == product, one.money == money, -std::ranges::count(others, employee),
                              -std::ssize(others)};
        });
        // max_element gives the best line even if none has the product, so the product is compared
        // once more.
        if (line != sold.end() && line->product == product) {
            set_item(row, u"line", line->id);
            earners[line->id].push_back(employee);
        }
    }

    // The database stores amounts only. One that equals the percentage of a rule follows its line again.
    std::vector<decimal> products;
    for (long row = 1; row <= rows; ++row) products.push_back(item_number(row, u"product_id"));
    commission_rules rules;
    if (retrieve_child(u"employee_id", {li_company_id, li_store_id}) < 0 || !rules.read(products))
        return false;
    const auto& staff = *child(u"employee_id");
    for (long row = 1; row <= rows; ++row) {
        const long who = staff.find("id = " + item_text(row, u"employee_id"), 1, staff.row_count());
        const auto* rule = who < 1 ? nullptr
                                   : rules.find(products[row - 1], staff.item_number(who, u"role_id"),
                                                item_number(row, u"product_type"));
        if (!rule)
            continue;
        const auto earned =
            rule->earned({.money = item_number(row, u"money")}, item_number(row, u"is_appoint") == answer::yes);
        // With a line of 200 and a rule of 10 %, a stored 20 gets the rate 10 back; a stored 25
        // differs from the rule and stays a fixed amount.
        if (earned && earned->percent > 0 && earned->money == item_number(row, u"percent_money"))
            set_item(row, u"rate", earned->percent);
    }
    return true;
}

void commission_list::follow(const std::vector<commission_line>& sold) {
    // Runs backwards since deleting a row moves up those after it.
    for (long row = row_count(); row > 0; --row) {
        const auto line = std::ranges::find(sold, item_number(row, u"line"), &commission_line::id);
        if (line == sold.end()) {
            delete_row(row);
            continue;
        }
        // An amount with two scanned codes in it would overflow here; it is refused only when it is used.
        const auto money = line->money <= largest_amount ? line->money : decimal{0};
        if (item_number(row, u"money") == money && item_number(row, u"number") == line->number)
            continue;
        set_items(row, {{u"money", money}, {u"number", line->number}});
        // Money 300, rate 10, number 2 and 5 per use give 300 * 10 / 100 + 2 * 5 = 40. Without a
        // rate or a sum per use the amount stays.
        const auto rate = item_number(row, u"rate"), per_use = item_number(row, u"per_use");
        if (rate > 0 || per_use > 0)
            set_item(row, u"percent_money", money * rate / 100 + line->number * per_use);
    }
    set_visible(row_count() > 0);
}
