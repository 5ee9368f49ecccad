#pragma once

#include "kerv_4/business/order.h"
#include "kerv_4/business/payment.h"

/// What a member pays into his account.
struct recharge {
    host::data_store& commissions;  ///< once saved, its rows are
    member customer;
    host::decimal gift;  ///< what the shop adds
};

/// Stores the recharge, adds it to the balance, and gives its key. When it fails nothing is stored, and the cashier has
/// been told.
std::optional<host::decimal> store_recharge(const recharge& recharge, const payment& payment);
