/*
 * Sets up the common payment dialog for a quick sale, with its own height and a function that
 * turns a payment into a stored sale.
 */
#pragma once

#include "kerv_4/business/quick_sale.h"
#include "kerv_4/settlement/payment_dialog.h"

/// Takes the payment for an amount that is sold without goods.
class w_syqt_kssy : public payment_dialog {
public:
    // The store function captures the sale by value, so it doesn't depend on how long the caller's
    // object lives.
    w_syqt_kssy(const quick_sale& sale, std::function<void()> stored)
        : payment_dialog{{.title = "收银结账",
                          .print_key = "kssk_print",
                          .document = sale_document,
                          .store = [sale](const payment& payment) { return store_quick_sale(sale, payment); },
                          .height = 1728,
                          .follows_setmask = true},
                         sale.customer,
                         sale.due,
                         std::move(stored)} {
        cbx_print.set_y(1508);
    }
};
