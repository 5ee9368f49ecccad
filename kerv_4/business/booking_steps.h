#pragma once

#include <array>

#include "host/datawindow/data_store.h"
#include "kerv_4/business/booking.h"
#include "kerv_4/business/member.h"
#include "kerv_4/business/payment.h"

// What a settlement changes besides its own document. The functions return false when a statement failed. A statement
// matches no row when another till has spent the balance, points or coupon meanwhile: see `sqlca.matched()`.

/// Amounts to add to a member's figures; what is taken from them is below 0.
struct member_figures {
    host::decimal total_pay, all_money, give_money, use_money, stay_money, all_score, use_score, stay_score;
};
/// Also sets the time of the last visit. Matches no row when balance or points do not cover what is taken, or when
/// money is paid in for a member who was deleted meanwhile.
bool add_to_member(const booking& document, const member& member, const member_figures& change);

/// The points that an amount of money earns. `price` is the money for one point, 0 when the company gives none.
host::decimal earned_points(const host::decimal& money, const host::decimal& price);

/// One line of the points ledger.
struct points_record {
    host::decimal member_id, order_id, score_count;
    QString score_name;
    int score_status;               ///< 1 given, 2 taken
    int record_status;              ///< 0 exchange, 1 sale, 2 recharge, 3 by hand
    host::decimal employee_id = 0;  ///< the employee who changed them by hand
};
bool record_points(const booking& document, const points_record& record);

/// Marks the coupon as used. Matches no row when that was done meanwhile.
bool use_coupon(const host::decimal& coupon_id);

/// The steps that follow from the payment of a sale: the member's figures, his points, the coupon. `failed` holds the
/// message of each.
void book_payment(booking& sale, const member& customer, const payment& payment,
                  const std::optional<host::decimal>& order_id, const std::array<const char*, 3>& failed);

/// Saves the lines of a paid cart. The days of a service count from now, however long the order has waited.
bool save_paid_lines(const booking& paid, host::data_store& cart, const host::decimal& order_id);

/// Gives the member a count card for each service in the cart, with as many uses as were bought.
bool issue_count_cards(const booking& sale, const member& member, const host::data_store& cart,
                       const host::decimal& order_id);

/// Takes the saved lines of an order from the stock of this shop, which may fall below 0.
bool take_from_stock(const host::decimal& order_id);
