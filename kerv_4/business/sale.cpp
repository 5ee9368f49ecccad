/*
 * Stores a sale, either as paid or as suspended until later. Both ways build the header in a
 * `list_buffer`, from a new row or from the resumed order, and then save lines and commissions
 * under its key. Payment adds the steps that a suspended sale must not have yet: count cards, the
 * payment itself and the stock.
 */
#include "kerv_4/business/sale.h"

#include "kerv_4/business/booking_steps.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/list_buffer.h"

using host::decimal;

std::optional<decimal> store_sale(const sale& sale, const payment& payment) {
    const auto& customer = sale.customer;
    list_buffer header{"dw_dan_in01"};
    std::optional<decimal> id;

    booking paid;
    // Puts the stored header row into the list. `start_order` is skipped then, so `save_header`
    // finds a key and updates the order rather than adding a second one.
    if (sale.resumed)
        take_up_order(paid, header, *sale.resumed, "收款失败，");
    paid.step("收款失败，错误码 01 ...", [&] {
        if (!sale.resumed)
            start_order(header, "SP", customer);
        enter_cart(header, sale.cart, sale.due, paid.now);
        // Has to come after `enter_cart`, whose `pay_money` leaves coupon and balance out of
        // account. With 80 due from the balance, `use_balance` is 80 and `pay_money` 0; in cash it
        // is 0 and 80.
        enter(header, {{u"order_status", order_status::paid},
                       {u"member_id", customer.id},
                       {u"sex", customer.sex},
                       {u"coupon_id", payment.coupon_id},
                       {u"coupon_money", payment.coupon_money},
                       {u"use_balance", payment.from_balance()},
                       {u"pay_money", payment.due - payment.from_balance()},
                       {u"pay_id", payment.pay_id},
                       {u"remark", payment.remark},
                       {u"give_score", earned_points(payment.due, li_many_cost)},
                       {u"createtime", paid.now}});
        id = save_header(header);
        return id.has_value();
    });
    paid.step("收款失败，错误码 02 ...", [&] { return save_paid_lines(paid, sale.cart, *id); });
    // A walk-in customer has no member record that a count card could belong to.
    if (!customer.walk_in())
        paid.step("收款失败，错误码 03 ...", [&] { return issue_count_cards(paid, customer, sale.cart, *id); });
    book_payment(paid, customer, payment, id,
                 {"收款失败，错误码 04 ...", "收款失败，错误码 05 ...", "收款失败，错误码 06 ..."});
    save_commissions(paid, sale.commissions, id, {{u"member_id", customer.id}, {u"status", order_status::paid}});
    paid.step("收款失败，错误码 07 ...", [&] { return take_from_stock(*id); });
    return paid.finish() ? id : std::nullopt;
}

bool suspend_sale(const sale& sale) {
    list_buffer header{"dw_dan_in01"};
    std::optional<decimal> id;
    booking waiting;
    if (sale.resumed)
        take_up_order(waiting, header, *sale.resumed, "挂单失败，");
    waiting.step("挂单失败，错误码 01 ...", [&] {
        if (!sale.resumed)
            start_order(header, "SP", sale.customer);
        enter_cart(header, sale.cart, sale.due, waiting.now);
        // A resumed order may have got another customer.
        enter(header, {{u"member_id", sale.customer.id}, {u"sex", sale.customer.sex}});
        id = save_header(header);
        return id.has_value();
    });
    waiting.step("挂单失败，错误码 02 ...", [&] { return save_rows(sale.cart, *id); });
    save_commissions(waiting, sale.commissions, id,
                     {{u"member_id", sale.customer.id}, {u"status", order_status::unpaid}});
    return waiting.finish();
}
