#pragma once

#include "kerv_4/business/order.h"

/// Goods and services that a member takes for points. Once saved, the rows of the cart are.
struct exchange {
    host::data_store& cart;
    member customer;
    host::decimal points;
};

/// Stores the exchange, with all that follows from it, and gives the key of its order. When it fails nothing is stored,
/// and the cashier has been told.
std::optional<host::decimal> store_exchange(const exchange& exchange);
