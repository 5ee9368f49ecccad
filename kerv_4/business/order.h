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
/// Enters what the cart holds and what is due. The difference to the total is stored as the discount.
void enter_cart(host::data_store& header, const host::data_store& cart, const host::decimal& due, const QString& now);
/// Sets items of the current row.
void enter(host::data_store& header, items items);

/// An order that was stored to be paid later.
struct suspended_order {
    host::decimal id;
    QString order_number;
    QStringList content = {};  ///< as it was when `read_order` began
};
/// Reads the header of a suspended order; false when it no longer waits, or could not be read. When another till
/// changes the order while the caller reads its lines and commissions, `take_up_order` fails.
bool read_order(host::data_store& header, suspended_order& order);
/// Adds steps that lock the order until the booking ends, and read its header. They fail when another till has paid,
/// deleted or changed the order since `read_order`. Their messages begin with `failed`.
void take_up_order(booking& document, host::data_store& header, const suspended_order& order, const QString& failed);

/// Returns the key of the saved header; nothing when it was not saved.
std::optional<host::decimal> save_header(host::data_store& header);
/// Saves rows under the header with this key, and enters `shared` in each of them.
bool save_rows(host::data_store& rows, const host::decimal& header_id, items shared = {});
/// Saves the commissions in a step of its own: when it fails, the document is stored without them. They are dated now,
/// and on a suspended order again when it is paid. `shared` names the member, who may have been chosen later.
void save_commissions(booking& document, host::data_store& commissions, const std::optional<host::decimal>& header_id,
                      items shared);
