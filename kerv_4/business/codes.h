#pragma once

// The codes in the databases: plain enums in a namespace, which convert to the numbers that rows and statements take.

namespace pay_by {
enum : int {
    none = 0,
    cash = 2,
    wechat = 4,
    alipay = 5,
    bank_card = 6,
    other = 7,
    balance = 8,
    points = 9,
    card_use = 99
};
}
namespace order_status {
enum : int { paid = 1, unpaid = 2, cancelled = 3, returned = 4 };
}
namespace product_type {
enum : int { goods = 1, service = 2, card_use = 3 };  // the last one in rules of commissions only
}
namespace answer {
enum : int { yes = 1, no = 2 };
}
/// The last day of what is valid for ever.
inline constexpr const char* no_last_day = "2099-12-29";
