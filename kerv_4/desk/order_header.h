#pragma once

#include <optional>

#include "host/datawindow/data_store.h"

// The header of an order: the one row of a list with the data object dw_dan_in01.

/// The number of a new document: its kind ("SP" sale, "DH" points exchange, "CK" use of a count card, "CZ" recharge)
/// and the time to the hundredth of a second.
QString order_number(const QString& kind);

/// Starts the header of a sale: number, shop, employee and customer (0 and 0 = walk-in), not paid yet.
void start_order(host::data_store& header, const host::decimal& member_id, const host::decimal& sex);

/// Enters what the cart holds. What is due, before any coupon, also tells the discount: it is all that is missing from
/// the total of the cart.
void enter_cart(host::data_store& header, const host::data_store& cart, const host::decimal& due);

/// Gives the key of the saved header, to which the lines belong. Nothing when it was not saved, or when it is an order
/// that no longer waits to be paid: another till may have been faster.
std::optional<host::decimal> save_order(host::data_store& header);

/// Enters a value in all rows that do not hold it: what binds lines and commissions to their order.
void fill(host::data_store& rows, QStringView column, const host::value& v);
