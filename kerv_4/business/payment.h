#pragma once

#include <QString>
#include <span>

#include "host/value/decimal.h"

/// A way to pay. The checkouts offer those of the table in payment.cpp; receipts and documents name them by it.
struct payment_means {
    int id;              ///< as the databases know it
    const char* name;    ///< on its button and on receipts
    const char* booked;  ///< among the documents
    bool offered = true;
};
std::span<const payment_means> all_means();
/// What the documents call it; nothing when it is none of them.
QString booked_by(const host::decimal& pay_id);
/// The names on receipts, as the `values` of a column.
QString means_codes();

/// No amount, quantity or number of points is as large: it is a bar code or a phone number.
inline constexpr int least_bar_code = 10'000'000;

/// How a customer pays for a document.
struct payment {
    int pay_id = 0;     ///< one of `means`
    host::decimal due;  ///< what he pays, after a coupon
    host::decimal coupon_id, coupon_money;
    QString remark = "";

    /// What is taken from the member's balance: all or nothing.
    host::decimal from_balance() const;
};
