#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// An amount that is sold without goods.
struct quick_sale {
    static constexpr const char* name = "快速消费";  ///< what it is called among goods

    host::data_store& commissions;  ///< once saved, its rows are
    member customer;
    host::decimal amount;  ///< before the discount
    host::decimal due;     ///< after it
};

/// Stores the sale as paid, with all that follows from it, and gives the key of its order. When it fails nothing is
/// stored, and the cashier has been told.
std::optional<host::decimal> store_quick_sale(const quick_sale& sale, const payment& payment);
