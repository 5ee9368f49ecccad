#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// An amount that is sold without goods.
struct quick_sale {
    static constexpr const char* name = "快速消费";  ///< in place of the name of goods

    host::data_store& commissions;  ///< the page's list, whose rows count as saved afterwards
    member customer;
    host::decimal amount;  ///< before the discount
    host::decimal due;     ///< after the discount
};

/// Stores the sale as paid, with all that follows from it, and returns the key of its order. When it fails nothing is
/// stored, and a message was shown.
std::optional<host::decimal> store_quick_sale(const quick_sale& sale, const payment& payment);
