#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// What a member pays into his account.
struct recharge {
    host::data_store& commissions;  ///< the page's list, whose rows count as saved afterwards
    member customer;
    host::decimal gift;  ///< what the shop adds
};

/// Stores the recharge, adds it to the balance, and returns its key. When it fails nothing is stored, and a message was
/// shown.
std::optional<host::decimal> store_recharge(const recharge& recharge, const payment& payment);
