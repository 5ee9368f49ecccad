#pragma once

#include "host/value/decimal.h"

/// Prints the receipt of a stored sale for the employee who is signed in. A member's also shows the balance and points
/// that are left; `member_id` is 0 or null for a walk-in customer.
void print_sale_receipt(const host::decimal& order_id, const host::decimal& member_id);
