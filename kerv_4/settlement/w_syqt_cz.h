/*
 * Sets up the payment dialog for a recharge. With `takes_balance` false, cash is the usual method
 * and neither coupons nor a password come into play.
 */
#pragma once

#include "kerv_4/business/recharge.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes what a member pays into his account.
class w_syqt_cz : public payment_dialog {
public:
    // The `store` function holds its own copy of `recharge`, as it runs only when the cashier
    // confirms, after this constructor has returned.
    w_syqt_cz(const recharge& recharge, const host::decimal& amount, std::function<void()> stored)
        : payment_dialog{{.title = "充值结账",
                          .print_key = "cz_print",
                          .document = recharge_document,
                          .store = [recharge](const payment& payment) { return store_recharge(recharge, payment); },
                          .height = 1644,
                          .takes_balance = false,
                          .follows_setmask = true,
                          .message_title = "提示：",
                          .message = "会员充值成功 ..."},
                         recharge.customer,
                         amount,
                         std::move(stored)} {
        cbx_print.move_to(59, 1348);
    }

    host::check_box& cbx_cz_print = cbx_print;
};
