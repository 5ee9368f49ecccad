/*
 * Sets up the payment dialog for a recharge and supplies two of its steps: `store` passes
 * `recharge_` and the payment to `store_recharge`, and `print` uses the key of the stored
 * recharge.
 */
#include "kerv_4/settlement/w_syqt_cz.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/receipt.h"

w_syqt_cz::w_syqt_cz(const recharge& recharge, const host::decimal& amount, std::function<void()> stored)
    : payment_dialog{{.title = "充值结账",
                      .print_key = "cz_print",
                      .height = 1644,
                      .takes_balance = false,
                      .follows_setmask = true,
                      .told_title = "提示：",
                      .told = "会员充值成功 ..."},
                     recharge.customer,
                     amount,
                     std::move(stored)},
      recharge_{recharge} {
    // The password row stays hidden without the balance method, which leaves this place beside the
    // buttons free.
    cbx_print.move_to(59, 1348);
}

std::optional<host::decimal> w_syqt_cz::store(const payment& payment) {
    return store_recharge(recharge_, payment);
}

void w_syqt_cz::print(const host::decimal& id) {
    receipt{"dw_print_cz", recharge_titles, ls_job_number, id}.print();
}
