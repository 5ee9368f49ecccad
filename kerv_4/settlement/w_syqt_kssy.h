#pragma once

#include "kerv_4/business/quick_sale.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes the payment for an amount that is sold without goods.
class w_syqt_kssy : public payment_dialog {
public:
    w_syqt_kssy(const quick_sale& sale, std::function<void()> stored);

private:
    std::optional<host::decimal> store(const payment& payment) override;
    void print(const host::decimal& id) override;

    quick_sale sale_;
};
