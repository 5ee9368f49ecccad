#pragma once

#include <QString>

#include "host/value/decimal.h"

/// How a customer pays for a document.
struct payment {
    int pay_id = 0;     ///< one of `means`
    host::decimal due;  ///< what he pays, after a coupon
    host::decimal coupon_id, coupon_money;
    QString remark = "";

    /// What is taken from the member's balance: all or nothing.
    host::decimal from_balance() const;
};
