#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// What is sold on the sale page, and to whom. The lists belong to the page; their rows count as saved afterwards.
struct sale {
    host::data_store &cart, &commissions;
    member customer;
    host::decimal due;                       ///< the total of the cart less the discount
    std::optional<suspended_order> resumed;  ///< the suspended order that is paid or changed; none for a new sale
};

/// Stores the sale as paid, with all that follows from it, and returns the key of its order. When it fails nothing is
/// stored, and a message was shown.
std::optional<host::decimal> store_sale(const sale& sale, const payment& payment);
/// Stores the sale as an order that waits to be paid.
bool suspend_sale(const sale& sale);
