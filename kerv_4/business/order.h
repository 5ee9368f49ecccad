#pragma once

#include <optional>

#include "host/datawindow/data_store.h"
#include "kerv_4/business/booking.h"
#include "kerv_4/business/member.h"

// The header of a document is the current row of a list; lines and commissions are saved after it, as they carry its
// key.

using items = std::initializer_list<std::pair<QStringView, host::value>>;

/// The number of a new document: its kind ("SP" sale, "DH" points exchange, "CK" use of a count card, "CZ" recharge)
/// and the time to the hundredth of a second.
QString order_number(const QString& kind);

/// Starts the header of an order (`dw_dan_in01`): number, shop, employee and customer, not paid yet.
void start_order(host::data_store& header, const QString& kind, const member& customer);
/// Enters what the cart holds and what is due; the discount is all that is missing from the total.
void enter_cart(host::data_store& header, const host::data_store& cart, const host::decimal& due, const QString& now);
/// Sets items of the current row.
void enter(host::data_store& header, items items);

/// An order that was stored to be paid later.
struct waiting_order {
    host::decimal id;
    QString order_number;
    QStringList content = {};  ///< as it was when `read_order` began
};
/// Reads the header of a waiting order; false when it waits no more, or could not be read. What is read of it
/// afterwards, lines and commissions, belongs to the same content: otherwise nobody can take it up.
bool read_order(host::data_store& header, waiting_order& order);
/// Steps of a booking that keep the order for this till until it ends, and read its header. They fail when it is no
/// longer what was read: another till has paid, deleted or changed it. Their messages begin with `failed`.
void take_up_order(booking& document, host::data_store& header, const waiting_order& order, const QString& failed);

/// Gives the key of the saved header; nothing when it was not saved.
std::optional<host::decimal> save_header(host::data_store& header);
/// Saves rows under the header with this key, with what else they have in common.
bool save_rows(host::data_store& rows, const host::decimal& header_id, items shared = {});
/// A step that loses only the commissions when it fails. They are earned when the document is stored, on a waiting
/// order when it is paid. `shared` says for which member: he may have been chosen after them.
void save_commissions(booking& document, host::data_store& commissions, const std::optional<host::decimal>& header_id,
                      items shared);
