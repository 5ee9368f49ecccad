/*
 * Fills in the common payment dialog for a sale; the store function holds its own copy, so the
 * caller's sale may go.
 */
#pragma once

#include "kerv_4/business/sale.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes the payment for a sale of goods and services.
class w_syqt_syjz : public payment_dialog {
public:
    w_syqt_syjz(const sale& sale, std::function<void()> stored)
        : payment_dialog{{.title = "收银结账",
                          .print_key = "sk_print",
                          .document = sale_document,
                          .store = [sale](const payment& payment) { return store_sale(sale, payment); }},
                         sale.customer,
                         sale.due,
                         std::move(stored)} {}

    // A second name for cb_sk, not another button.
    host::command_button& cb_1 = cb_sk;
};
