#pragma once

#include "kerv_4/business/order.h"

/// Goods and services that a member takes for points. The cart belongs to the page; its rows count as saved afterwards.
struct exchange {
    host::data_store& cart;
    member customer;
    host::decimal points;
};

/// Stores the exchange, with all that follows from it, and returns the key of its order. When it fails nothing is
/// stored, and a message was shown.
std::optional<host::decimal> store_exchange(const exchange& exchange);
