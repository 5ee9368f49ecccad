#pragma once

#include "kerv_4/desk/tabpage_syjz.h"

/// Asks, then stores the sale on the page as an order that waits to be paid. A sale that was resumed stays the order it
/// was.
void suspend_order(tabpage_syjz& page);

/// Puts a waiting order on the empty page, as it was stored. False, with the page empty, when it cannot be read or no
/// longer waits.
bool resume_order(tabpage_syjz& page, const host::decimal& id, const QString& order_number);
