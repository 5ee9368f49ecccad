#pragma once

#include "kerv_4/business/recharge.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes what a member pays into his account.
class w_syqt_cz : public payment_dialog {
public:
    w_syqt_cz(const recharge& recharge, const host::decimal& amount, std::function<void()> stored);

    host::check_box& cbx_cz_print = cbx_print;

private:
    std::optional<host::decimal> store(const payment& payment) override;
    void print(const host::decimal& id) override;

    recharge recharge_;
};
