#pragma once

#include <QString>
#include <limits>
#include <span>

#include "host/value/decimal.h"

/// A payment method. The table in payment.cpp has all of them, with their names on buttons, receipts and documents.
struct payment_method {
    int id;              ///< `pay_id` in the databases
    const char* name;    ///< on its button and on receipts
    const char* booked;  ///< its name in the details of a document
    bool offered = true;
};
std::span<const payment_method> payment_methods();
/// The name in the details of a document; empty for an unknown method.
QString booked_by(const host::decimal& pay_id);
/// The names on receipts, as the `values` of a column.
QString method_codes();

// The largest amount and the largest whole number that the databases can store.
inline const host::decimal largest_amount = host::decimal::scaled(999'999'999'999, 2);
inline constexpr int largest_number = std::numeric_limits<int>::max();

/// How a customer pays for a document.
struct payment {
    int pay_id = 0;     ///< one of `pay_by`
    host::decimal due;  ///< what the customer pays, less the coupon
    host::decimal coupon_id, coupon_money;
    QString remark = "";

    /// What is taken from the member's balance: all or nothing.
    host::decimal from_balance() const;
};
