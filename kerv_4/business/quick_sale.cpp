/*
 * Stores an amount without goods as a paid order with a single line. The header is saved first, as
 * its key goes into the line and the commissions and is handed to `book_payment`; all of it
 * belongs to one booking. Unlike `store_sale`, it has no steps for count cards or stock.
 */
#include "kerv_4/business/quick_sale.h"

#include "host/system/settings.h"
#include "kerv_4/business/booking_steps.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/list_buffer.h"

using host::decimal;

/// Saves the only line of the document, which has the amount in place of goods. It is valid until a day before
/// `no_last_day`: so the other programs of the shops enter quick sales.
static bool save_line(const booking& paid, const decimal& order_id, const decimal& amount, const decimal& due) {
    // The line keeps the amount before the discount as its price, and what is paid as its money.
    // With a buying price of 0 all of that money is profit.
    return sqlca.execute(
        "INSERT INTO store2.kt_order_product_info (company_id, store_id, from_store_id, order_id, product_id, "
        "images_id, buy_price, product_price, product_name, product_images, product_number, product_money, "
        "product_score_one, product_score_all, profit_money, product_type, expire_time, is_appoint, createtime) "
        "VALUES (?, ?, ?, ?, 0, 0, 0, ?, ?, ?, 1, ?, 0, 0, ?, ?, '2099-12-28', ?, ?)",
        {li_company_id, li_store_id, li_from_store_id, order_id, amount, quick_sale::name,
         host::installation().picture_address + "/uploads/images/", due, due, product_type::goods, answer::no,
         paid.now});
}

std::optional<decimal> store_quick_sale(const quick_sale& sale, const payment& payment) {
    constexpr const char* failed = "收款失败 ...";
    list_buffer header{"dw_dan_in01"};
    std::optional<decimal> id;

    booking paid;
    paid.step(failed, [&] {
        start_order(header, "SP", sale.customer);
        // Replaces the unpaid status and the zeros of `start_order`, so it has to come after it.
        // For an amount of 100, 90 after the discount and a coupon of 10, the order gets 100 as
        // its money, a reduction of 10, a total price of 90 and 80 to pay.
        enter(header, {{u"order_name", "快速消费单据"},
                       {u"order_status", order_status::paid},
                       {u"coupon_id", payment.coupon_id},
                       {u"coupon_money", payment.coupon_money},
                       {u"product_total_price", sale.due},
                       {u"order_money", sale.amount},
                       {u"reduce_money", sale.amount - sale.due},
                       {u"pay_money", payment.due},  // with what the balance pays, unlike that of a sale
                       {u"profit_money", payment.due},
                       {u"service_money", 0},
                       {u"goods_money", payment.due},
                       {u"buy_price", 0},
                       {u"use_balance", payment.from_balance()},
                       {u"product_number", 1},
                       {u"pay_id", payment.pay_id},
                       {u"remark", payment.remark},
                       {u"give_score", earned_points(payment.due, li_many_cost)},
                       {u"editor_time", paid.now},
                       {u"createtime", paid.now}});
        id = save_header(header);
        return id.has_value();
    });
    paid.step(failed, [&] { return save_line(paid, *id, sale.amount, payment.due); });
    book_payment(paid, sale.customer, payment, id, {failed, failed, failed});
    save_commissions(paid, sale.commissions, id, {{u"member_id", sale.customer.id}});
    return paid.finish() ? id : std::nullopt;
}
