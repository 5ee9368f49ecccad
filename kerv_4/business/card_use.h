#pragma once

#include "kerv_4/business/order.h"

/// Uses that a member takes from his count cards. The lists belong to the page; their rows count as saved afterwards.
struct card_use {
    host::data_store &lines, &commissions;
    const host::data_store& cards;  ///< the member's, as the page has read them; `picked` is the number of uses to take
    member customer;
};

/// Stores the document, takes the uses from the cards and returns its key. When it fails nothing is stored, and a
/// message was shown: also when a card was used elsewhere since it was read.
std::optional<host::decimal> store_card_use(const card_use& use);
