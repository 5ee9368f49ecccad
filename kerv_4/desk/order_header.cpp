/*
 * Builds and stores the header of an order, then the rows that depend on it. The steps work on the
 * current row of the header store: it is started new or read again as a waiting order, filled from
 * the cart and saved. save_order() yields the key that save_lines() and save_commissions() write
 * into their rows, so it has to come first.
 */
#include "kerv_4/desk/order_header.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/f_today.h"

using host::decimal;

// The time gives 16 digits after the kind. Two calls within the same hundredth of a second give
// the same number.
QString order_number(const QString& kind) {
    return kind + host::format(host::now(), u"yyyymmddhhmmssff");
}

void enter(host::data_store& header, std::initializer_list<std::pair<QStringView, host::value>> items) {
    header.set_items(header.row(), items);
}

// Status 2 is what read_waiting_order() and claim_order() look for, so a header saved as it starts
// counts as waiting.
void start_order(host::data_store& header, const decimal& member_id, const decimal& sex) {
    header.insert_row();
    enter(header, {{u"company_id", li_company_id},
                   {u"store_id", li_store_id},
                   {u"from_store_id", li_from_store_id},
                   {u"employee_id", li_employee_id},
                   {u"member_id", member_id},
                   {u"order_number", order_number("SP")},
                   {u"images_id", li_images_id},
                   {u"order_status", 2},
                   {u"order_images", ""},
                   {u"coupon_id", 0},
                   {u"coupon_money", 0},
                   {u"use_score", 0},
                   {u"round_money", 0},
                   {u"use_balance", 0},
                   {u"order_type", 1},
                   {u"pay_id", 7},
                   {u"is_point_convert", 2},
                   {u"remark", ""},
                   {u"sex", sex},
                   {u"give_score", 0},
                   {u"is_swap", 2}});
}

void enter_cart(host::data_store& header, const host::data_store& cart, const decimal& due) {
    decimal total, goods, services, profit;
    for (long row = 1; row <= cart.row_count(); ++row) {
        const auto money = cart.item_number(row, u"product_money");
        const auto type = cart.item_number(row, u"product_type");
        total += money;
        if (type == 1)
            goods += money;
        else if (type == 2)
            services += money;
        profit += cart.item_number(row, u"profit_money");
    }
    const auto to_pay = due.round(2);
    f_today();
    enter(header, {{u"order_name", cart.item_text(1, u"product_name") + (cart.row_count() > 1 ? "等多个商品" : "")},
                   {u"product_total_price", total},
                   {u"order_money", total},
                   {u"reduce_money", total - to_pay},
                   {u"pay_money", to_pay},
                   {u"product_number", cart.item_number(1, u"shu")},
                   {u"goods_money", goods},
                   {u"service_money", services},
                   {u"profit_money", profit},
                   {u"buy_price", total - profit},
                   {u"editor_time", ls_today}});
    // A resumed order keeps the time at which it was first entered.
    if (header.item(header.row(), u"createtime").is_null())
        enter(header, {{u"createtime", ls_today}});
}

bool read_waiting_order(host::data_store& header, const decimal& id, const QString& order_number) {
    header.set_transaction(sqlca2);
    const long found = header.retrieve(li_company_id, li_store_id, order_number);
    // Two tills may have made the same number.
    const long row = header.find("id = " + id.to_text() + " and order_status = 2 and isnull(delete_time)", 1, found);
    // The row has to become the current one, since enter() and save_order() work on header.row().
    return row > 0 && header.set_row(row) == 1;
}

// FOR UPDATE locks the row until the transaction ends. A second till waits here, and finds nothing
// once the first has stored the order as paid.
bool claim_order(const decimal& id) {
    long status = 0;
    return sqlca.select_into(
        "SELECT order_status FROM store2.kt_order_product "
        "WHERE id = ? AND order_status = 2 AND delete_time IS NULL FOR UPDATE",
        {id}, status);
}

std::optional<decimal> save_order(host::data_store& header) {
    // A null key marks a new row. Its key is the last one that the connection inserted, so it has
    // to be fetched before anything else is inserted.
    const auto id = header.item_number(header.row(), u"id");
    if (header.update() != 1)
        return {};
    return id.is_null() ? decimal{sqlca2.last_insert_id()} : id;
}

/// Binds rows to their order; those that are bound stay unchanged.
static bool save_with(host::data_store& rows, std::initializer_list<std::pair<QStringView, decimal>> items) {
    rows.set_transaction(sqlca2);
    for (long row = 1; row <= rows.row_count(); ++row)
        for (const auto& [column, number] : items)
            if (!(rows.item_number(row, column) == number))
                rows.set_item(row, column, number);
    return rows.update() == 1;
}

bool save_lines(host::data_store& cart, const decimal& order_id) {
    return save_with(cart, {{u"order_id", order_id}});
}

void save_commissions(host::operation& order, host::data_store& commissions, const std::optional<decimal>& order_id,
                      int status) {
    // Deleted rows count too: when the last commission of an order was removed, that still has to
    // reach the database.
    if (commissions.row_count() + commissions.deleted_count() > 0)
        order.optional_step(sqlca2, "员工提成保存失败 ...", [&] {
            return save_with(commissions, {{u"order_id", *order_id}, {u"status", status}});
        });
}
