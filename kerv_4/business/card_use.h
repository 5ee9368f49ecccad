#pragma once

#include "kerv_4/business/order.h"

/// Uses that a member takes from his count cards. The lists are those of the page: once saved, their rows are.
struct card_use {
    host::data_store &lines, &commissions;
    const host::data_store& cards;  ///< the member's, as read before; `picked` tells the uses to take from each
    member customer;
};

/// Stores the document and lowers the cards, and gives its key. When it fails nothing is stored, and the cashier has
/// been told: also when a card is not any more what the list says.
std::optional<host::decimal> store_card_use(const card_use& use);
