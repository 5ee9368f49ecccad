#pragma once

#include <optional>

#include "host/database/operation.h"
#include "host/datawindow/data_store.h"

// The header of an order is the current row of a list with the data object dw_dan_in01; lines and commissions are saved
// after it, as they carry its key.

/// The number of a new document: its kind ("SP" sale, "DH" points exchange, "CK" use of a count card, "CZ" recharge)
/// and the time to the hundredth of a second.
QString order_number(const QString& kind);

/// Starts the header of a sale: number, shop, employee and customer (0 and 0 = walk-in), not paid yet.
void start_order(host::data_store& header, const host::decimal& member_id, const host::decimal& sex);

/// Enters what the cart holds. What is due, before any coupon, also tells the discount: it is all that is missing from
/// the total of the cart.
void enter_cart(host::data_store& header, const host::data_store& cart, const host::decimal& due);

/// Sets items of the current row.
void enter(host::data_store& header, std::initializer_list<std::pair<QStringView, host::value>> items);

/// Reads the header of an order that waits to be paid; false when it waits no more.
bool read_waiting_order(host::data_store& header, const host::decimal& id, const QString& order_number);
/// Keeps a waiting order for this till until the running operation ends; false when it waits no more.
bool claim_order(const host::decimal& id);

/// Gives the key of the saved header; nothing when it was not saved.
std::optional<host::decimal> save_order(host::data_store& header);
bool save_lines(host::data_store& cart, const host::decimal& order_id);
/// A step that loses only the commissions when it fails. `status` is that of the order.
void save_commissions(host::operation& order, host::data_store& commissions,
                      const std::optional<host::decimal>& order_id, int status);
