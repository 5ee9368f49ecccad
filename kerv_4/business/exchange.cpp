/*
 * Turns a cart paid with points into a paid order and books what follows from it as one operation.
 * The header is saved first, since its key is needed by the later steps, except the one for the
 * member's figures. The lines must be saved before cards are issued and stock is taken, as both
 * depend on what that step leaves behind.
 */
#include "kerv_4/business/exchange.h"

#include "kerv_4/business/booking_steps.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/list_buffer.h"

using host::decimal;

std::optional<decimal> store_exchange(const exchange& exchange) {
    const auto& customer = exchange.customer;
    const auto& points = exchange.points;
    list_buffer header{"dw_dan_in01"};
    std::optional<decimal> id;

    booking taken;
    taken.step("兑换失败，错误码01 ...", [&] {
        start_order(header, "DH", customer);
        enter_cart(header, exchange.cart, 0, taken.now);
        // Puts a prefix before the name that the header already holds, so it must stay behind the
        // calls that fill the header.
        enter(header, {{u"order_name", "兑换" + header.item_text(header.row(), u"order_name")},
                       {u"order_status", order_status::paid},
                       {u"product_total_price", 0},
                       {u"use_score", points},
                       {u"pay_id", pay_by::points},
                       {u"is_point_convert", answer::yes}});
        id = save_header(header);
        return id.has_value();
    });
    taken.step("兑换失败，错误码02 ...", [&] { return save_paid_lines(taken, exchange.cart, *id); });
    taken.step("兑换失败，错误码03 ...", [&] { return issue_count_cards(taken, customer, exchange.cart, *id); });
    // With 150 points left and 200 to pay, the rest would be -50: no row matches, and the check
    // below stops the exchange.
    taken.step("兑换失败，错误码04 ...",
               [&] { return add_to_member(taken, customer, {.use_score = points, .stay_score = -points}); });
    taken.require(sqlca.matched() == 1, "兑换失败，该会员的积分已在别处使用，请重新选择 ...");
    taken.step("兑换失败，错误码05 ...", [&] {
        return record_points(taken, {.member_id = customer.id,
                                     .order_id = *id,
                                     .score_count = points,
                                     .score_name = header.item_text(header.row(), u"order_name"),
                                     .score_status = 2,
                                     .record_status = 0});
    });
    taken.step("兑换失败，错误码06 ...", [&] { return take_from_stock(*id); });
    return taken.finish() ? id : std::nullopt;
}
