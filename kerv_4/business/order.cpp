/*
 * Fills and saves the headers, lines and commissions of documents. `enter` writes to the current
 * row of the header, so a row has to be started or read first; `save_header` then yields the key
 * that `save_rows` and `save_commissions` put into their rows. A suspended order goes through
 * `read_order` when it is fetched and `take_up_order` when it is stored again or paid; `content`
 * links the two by showing whether the order changed in between.
 */
#include "kerv_4/business/order.h"

#include "host/value/text.h"
#include "kerv_4/business/codes.h"

using host::decimal;

QString order_number(const QString& kind) {
    return kind + host::format(host::now(), u"yyyymmddhhmmssff");
}

void enter(host::data_store& header, items items) {
    header.set_items(header.row(), items);
}

void start_order(host::data_store& header, const QString& kind, const member& customer) {
    header.insert_row();
    enter(header, {{u"company_id", li_company_id},
                   {u"store_id", li_store_id},
                   {u"from_store_id", li_from_store_id},
                   {u"employee_id", li_employee_id},
                   {u"member_id", customer.id},
                   {u"order_number", order_number(kind)},
                   {u"images_id", li_images_id},
                   {u"order_status", order_status::unpaid},
                   {u"order_images", ""},
                   {u"coupon_id", 0},
                   {u"coupon_money", 0},
                   {u"use_score", 0},
                   {u"round_money", 0},
                   {u"use_balance", 0},
                   {u"order_type", 1},
                   {u"pay_id", pay_by::other},
                   {u"is_point_convert", answer::no},
                   {u"remark", ""},
                   {u"sex", customer.sex},
                   {u"give_score", 0},
                   {u"is_swap", answer::no}});
}

// Needs a cart with at least one row, as the order is named after the first. A line that is
// neither goods nor a service is in the total, but in neither of the two partial sums.
void enter_cart(host::data_store& header, const host::data_store& cart, const decimal& due, const QString& now) {
    decimal total, number, goods, services, profit;
    for (long row = 1; row <= cart.row_count(); ++row) {
        const auto money = cart.item_number(row, u"product_money");
        const auto type = cart.item_number(row, u"product_type");
        total += money;
        number += cart.item_number(row, u"product_number");
        if (type == product_type::goods)
            goods += money;
        else if (type == product_type::service)
            services += money;
        profit += cart.item_number(row, u"profit_money");
    }
    // With a total of 100, a profit of 30 and 89.996 due, 90.00 is to pay, the discount is 10.00
    // and the buying price 70.
    const auto to_pay = due.round(2);
    enter(header, {{u"order_name", cart.item_text(1, u"product_name") + (cart.row_count() > 1 ? "等多个商品" : "")},
                   {u"product_total_price", total},
                   {u"order_money", total},
                   {u"reduce_money", total - to_pay},
                   {u"pay_money", to_pay},
                   {u"product_number", number},
                   {u"goods_money", goods},
                   {u"service_money", services},
                   {u"profit_money", profit},
                   {u"buy_price", total - profit},
                   {u"editor_time", now}});
    // An order that is suspended again keeps the time it was first entered; `store_sale`
    // overwrites it on payment.
    if (header.item(header.row(), u"createtime").is_null())
        enter(header, {{u"createtime", now}});
}

/// Reads all that the sale page shows of an order; nothing after an error. `editor_time` alone would not show each
/// change: it has whole seconds, and not every program sets it.
static std::optional<QStringList> read_content(const decimal& order_id) {
    // Sorting by part and id makes equal content give equal lists. An order that was paid or
    // deleted loses its part 0 line and so differs too. CONCAT_WS skips nulls, where CONCAT would
    // make the whole line null.
    const auto rows = sqlca.select(
        "SELECT 0 part, id, CONCAT_WS('|', editor_time, member_id, pay_money, order_money) content "
        "FROM store2.kt_order_product WHERE id = ? AND order_status = 2 AND delete_time IS NULL UNION ALL "
        "SELECT 1, id, CONCAT_WS('|', product_id, product_number, product_price, product_money, profit_money) "
        "FROM store2.kt_order_product_info WHERE order_id = ? UNION ALL "
        "SELECT 2, id, CONCAT_WS('|', employee_id, product_id, product_money, percent_money, is_appoint) "
        "FROM store2.kt_order_product_percent WHERE order_id = ? ORDER BY part, id",
        {order_id, order_id, order_id});
    if (!rows)
        return {};
    QStringList content;
    for (const auto& row : *rows) content += row[0].to_text() + ' ' + row[1].to_text() + ' ' + row[2].to_text();
    return content;
}

static bool read_header(host::data_store& header, const suspended_order& order) {
    const long found = header.retrieve(li_company_id, li_store_id, order.order_number);
    // Two tills may have made the same number.
    const long row =
        header.find("id = " + order.id.to_text() + " and order_status = 2 and isnull(delete_time)", 1, found);
    return row > 0 && header.set_row(row) == 1;
}

bool read_order(host::data_store& header, suspended_order& order) {
    // Read before the header: a change between the two reads is then missing from `content`, and
    // `take_up_order` notices it. In the other order it would pass as known although the caller
    // has the old header.
    const auto content = read_content(order.id);
    order.content = content.value_or(QStringList{});
    return content && read_header(header, order);
}

void take_up_order(booking& document, host::data_store& header, const suspended_order& order, const QString& failed) {
    std::optional<QStringList> now;
    long long waiting = 0;
    document.step(failed + "未能读取该挂单 ...", [&] {
        // Another till that takes up the order waits here, and then sees that it was paid or changed.
        if (!sqlca.hold("store2.kt_order_product WHERE id = ? AND order_status = 2 AND delete_time IS NULL",
                        {order.id}))
            return false;
        waiting = sqlca.matched();
        now = read_content(order.id);
        return now.has_value();
    });
    // Tested before the content, which differs for a paid or deleted order too: the more exact
    // message has to come first.
    document.require(waiting == 1, failed + "该挂单已在别处结账或删除 ...");
    document.require(now == order.content, failed + "该挂单已在别处修改，请到【挂单列表】重新提取 ...");
    document.step(failed + "未能读取该挂单 ...", [&] { return read_header(header, order); });
}

std::optional<decimal> save_header(host::data_store& header) {
    // The key must be looked at before the update: null means a new row, whose key then comes from
    // `sqlca2`, the connection that `list_buffer` sets.
    const auto id = header.item_number(header.row(), u"id");
    if (header.update() != 1)
        return {};
    return id.is_null() ? decimal{sqlca2.last_insert_id()} : id;
}

bool save_rows(host::data_store& rows, const decimal& header_id, items shared) {
    rows.set_transaction(sqlca2);
    for (long row = 1; row <= rows.row_count(); ++row) {
        rows.set_item(row, u"order_id", header_id);
        rows.set_items(row, shared);
    }
    return rows.update() == 1;
}

void save_commissions(booking& document, host::data_store& commissions, const std::optional<decimal>& header_id,
                      items shared) {
    // Deleted rows count too: when all commissions of a resumed order were removed, no rows are
    // left, but their deletion still has to be stored.
    if (commissions.row_count() + commissions.deleted_count() > 0)
        document.optional_step(sqlca2, "员工提成保存失败 ...", [&] {
            for (const auto* column : {u"createtime", u"editor_time"})
                if (commissions.layout().column_number(column) > 0)
                    for (long row = 1; row <= commissions.row_count(); ++row)
                        commissions.set_item(row, column, document.now);
            // `header_id` is dereferenced only inside the step: it is empty when the header was
            // not saved, so callers pass the optional itself.
            return save_rows(commissions, *header_id, shared);
        });
}
