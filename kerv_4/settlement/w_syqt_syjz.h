#pragma once

#include "kerv_4/business/sale.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes the payment for a sale of goods and services.
class w_syqt_syjz : public payment_dialog {
public:
    w_syqt_syjz(const sale& sale, std::function<void()> stored);

    host::command_button& cb_1 = cb_sk;

private:
    std::optional<host::decimal> store(const payment& payment) override;
    void print(const host::decimal& id) override;

    sale sale_;
};
