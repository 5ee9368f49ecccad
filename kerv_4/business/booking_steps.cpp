/*
 * Writes what a sale or an exchange changes besides the order's header: member figures, points
 * ledger, coupon, lines, count cards and stock. A true result says only that the statement ran;
 * where balance, points or a coupon may be gone, the caller looks at `sqlca.matched()` before the
 * next statement. Lines are saved before cards and stock, because the cards copy last days that
 * saving may move, and the stock is counted from the stored lines.
 */
#include "kerv_4/business/booking_steps.h"

#include <algorithm>

#include "kerv_4/business/codes.h"
#include "kerv_4/business/order.h"

using host::decimal;

// The guards sit in the same statement as the change, so no other till can spend the balance
// between check and deduction. An amount that takes nothing passes: with 50 left, -80 would give
// -30 and matches no row, while 0 passes whatever the balance is. The last guard lets money in for
// a deleted member only when the caller already knew of the deletion.
bool add_to_member(const booking& document, const member& member, const member_figures& change) {
    return sqlca.execute(
        "UPDATE store.kt_member SET total_pay = COALESCE(total_pay, 0) + ?, all_money = COALESCE(all_money, 0) + ?, "
        "give_money = COALESCE(give_money, 0) + ?, use_money = COALESCE(use_money, 0) + ?, "
        "stay_money = COALESCE(stay_money, 0) + ?, all_score = COALESCE(all_score, 0) + ?, "
        "use_score = COALESCE(use_score, 0) + ?, stay_score = COALESCE(stay_score, 0) + ?, last_consume = ? "
        "WHERE id = ? AND (? >= 0 OR COALESCE(stay_money, 0) + ? >= 0) "
        "AND (? >= 0 OR COALESCE(stay_score, 0) + ? >= 0) "
        "AND (? <= 0 OR delete_time IS NULL OR ?)",
        {change.total_pay, change.all_money, change.give_money, change.use_money, change.stay_money, change.all_score,
         change.use_score, change.stay_score, document.now, member.id, change.stay_money, change.stay_money,
         change.stay_score, change.stay_score, change.stay_money, member.deleted});
}

// Rounds to whole points: 260 at a price of 100 is 2.6 and gives 3. A price of 0 is caught before
// the division.
decimal earned_points(const decimal& money, const decimal& price) {
    return price > 0 ? (money / price).round(0) : 0;
}

bool record_points(const booking& document, const points_record& record) {
    return sqlca.execute(
        "INSERT INTO store2.kt_member_score_record (company_id, store_id, employee_id, member_id, order_id, "
        "recharge_id, score_count, score_name, score_status, record_status, createtime) "
        "VALUES (?, ?, ?, ?, ?, 0, ?, ?, ?, ?, ?)",
        {li_company_id, li_store_id, record.employee_id, record.member_id, record.order_id, record.score_count,
         record.score_name, record.score_status, record.record_status, document.now});
}

bool use_coupon(const decimal& coupon_id) {
    return sqlca.execute("UPDATE store.kt_member_coupon SET coupon_status = 2 WHERE id = ? AND coupon_status = 1",
                         {coupon_id});
}

// Points are earned on the whole amount due, also on the part paid from the balance, which moves
// from `stay_money` to `use_money`. A walk-in customer has no figures or points to book, but his
// coupon is still used up. `order_id` is read in the points step alone.
void book_payment(booking& sale, const member& customer, const payment& payment, const std::optional<decimal>& order_id,
                  const std::array<const char*, 3>& failed) {
    const auto points = earned_points(payment.due, li_many_cost);
    if (!customer.walk_in()) {
        sale.step(failed[0], [&] {
            return add_to_member(sale, customer,
                                 {.total_pay = payment.due,
                                  .use_money = payment.from_balance(),
                                  .stay_money = -payment.from_balance(),
                                  .all_score = points,
                                  .stay_score = points});
        });
        sale.require(sqlca.matched() == 1, "收款失败，该会员的余额已在别处使用，请选择其他支付方式 ...");
    }
    if (!customer.walk_in() && li_many_cost > 0)
        sale.step(failed[1], [&] {
            return record_points(sale, {.member_id = customer.id,
                                        .order_id = *order_id,
                                        .score_count = points,
                                        .score_name = "消费送积分",
                                        .score_status = 1,
                                        .record_status = 1});
        });
    if (payment.coupon_id > 0) {
        sale.step(failed[2], [&] { return use_coupon(payment.coupon_id); });
        sale.require(sqlca.matched() == 1, "收款失败，该优惠券已在别处使用，请取消后重新结账 ...");
    }
}

bool save_paid_lines(const booking& paid, host::data_store& cart, const decimal& order_id) {
    const QDate today = day_of(paid.now);
    for (long line = 1; line <= cart.row_count(); ++line) {
        const QString until = cart.item_text(line, u"expire_time");
        const auto last_day = QDate::fromString(until, Qt::ISODate);
        const auto waited = day_of(cart.item_text(line, u"createtime")).daysTo(today);
        // Ordered on 1 March, valid until 31 March and paid on 5 March, a line runs until 4 April.
        // `createtime` moves along, so saving again on the same day adds nothing. Lines without a
        // readable last day, or valid for ever, stay as they are.
        if (waited != 0 && last_day.isValid() && until != no_last_day)
            cart.set_items(line, {{u"expire_time", last_day.addDays(waited)}, {u"createtime", paid.now}});
    }
    return save_rows(cart, order_id);
}

bool issue_count_cards(const booking& sale, const member& member, const host::data_store& cart,
                       const decimal& order_id) {
    QStringList cards;
    std::vector<host::value> values;
    // In the order in which the lines were stored, however the cart is sorted: new ones last.
    std::vector<long> lines;
    for (long line = 1; line <= cart.row_count(); ++line)
        if (cart.item_number(line, u"product_type") == product_type::service)
            lines.push_back(line);
    // The null flag is compared first, and false sorts before true: ids 12, null, 7 come out as 7,
    // 12, null.
    std::ranges::stable_sort(lines, {}, [&](long line) {
        const auto id = cart.item_number(line, u"id");
        return std::pair{id.is_null(), id.to_integer()};
    });
    for (const long line : lines) {
        const auto number = cart.item(line, u"product_number");
        // The 13 placeholders take the values below in the same order. `number` goes in twice,
        // since a new card has all its uses left.
        cards += "(?, ?, ?, ?, ?, ?, ?, ?, 0, ?, ?, 1, ?, ?, ?)";
        values.insert(values.end(),
                      {li_company_id, li_store_id, member.id, cart.item(line, u"product_id"), order_id,
                       cart.item(line, u"images_id"), number, number, cart.item(line, u"product_name"),
                       cart.item(line, u"product_price"), cart.item(line, u"expire_time"), sale.now, sale.now});
    }
    // A cart without services counts as success; an INSERT with no rows after VALUES would fail.
    return cards.isEmpty() ||
           sqlca.execute(
               "INSERT INTO store.kt_member_card (company_id, store_id, member_id, product_id, order_id, images_id, "
               "all_count, surplus_count, use_count, card_name, card_money, card_status, expire_time, editor_time, "
               "createtime) VALUES " +
                   cards.join(", "),
               values);
}

bool take_from_stock(const decimal& order_id) {
    // The lines are summed per product first, because a joined UPDATE changes a stock row once,
    // however many lines match it: lines of 2 and 3 take 5. Products whose `is_stock` is not 1 are
    // left alone.
    return sqlca.execute(
        "UPDATE store2.kt_product_stock s "
        "JOIN (SELECT product_id, SUM(COALESCE(product_number, 0)) sold FROM store2.kt_order_product_info WHERE "
        "order_id = ? "
        "GROUP BY product_id) line ON line.product_id = s.product_id "
        "JOIN store2.kt_product p ON p.id = s.product_id AND p.company_id = s.company_id AND p.is_stock = 1 "
        "SET s.stock = COALESCE(s.stock, 0) - line.sold WHERE s.company_id = ? AND s.store_id = ?",
        {order_id, li_company_id, li_store_id});
}
