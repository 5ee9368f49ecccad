#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// What is sold on the sale page, and to whom. The lists are those of the page: once saved, their rows are.
struct sale {
    host::data_store &cart, &commissions;
    member customer;
    host::decimal due;                     ///< the total of the cart less the discount
    std::optional<waiting_order> resumed;  ///< a sale that was resumed stays the order it was
};

/// Stores the sale as paid, with all that follows from it, and gives the key of its order. When it fails nothing is
/// stored, and the cashier has been told.
std::optional<host::decimal> store_sale(const sale& sale, const payment& payment);
/// Stores the sale as an order that waits to be paid.
bool suspend_sale(const sale& sale);
