#pragma once

#include "host/value/decimal.h"

// What a settlement changes besides its own document. Each is one statement within a host::operation, dated `ls_today`,
// and gives false when its step has failed.

/// What is added to a member's figures; what is taken from them is below 0.
struct member_figures {
    host::decimal total_pay, use_money, stay_money, all_score, stay_score;
};
/// Changes the member that f_member read last, and notes the visit; the shared variables follow once that is stored.
/// Fails when the balance does not cover what is taken from it.
bool add_to_member(const member_figures& change);

/// One line of the points ledger.
struct points_record {
    host::decimal member_id, order_id, score_count;
    const char* score_name;
    int score_status;   ///< 1 given, 2 taken
    int record_status;  ///< 0 exchange, 1 sale, 2 recharge, 3 by hand
};
bool record_points(const points_record& record);

/// Fails when the coupon was used meanwhile.
bool use_coupon(const host::decimal& coupon_id);

/// Gives the member a count card for each service among the saved lines of an order, with as many uses as were bought.
bool issue_count_cards(const host::decimal& member_id, const host::decimal& order_id);

/// Takes the saved lines of an order from the stock of this shop, which may fall below 0.
bool take_from_stock(const host::decimal& order_id);
