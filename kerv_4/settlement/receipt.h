#pragma once

#include "host/datawindow/data_store.h"

/// The lines that a shop prints above and below its receipts of one kind, as f_print_title read them.
struct receipt_titles {
    QString &header1, &header2, &footer1, &footer2;
};
extern const receipt_titles sale_titles, recharge_titles, exchange_titles, card_titles;

/// The receipt of a stored document. `layout` is the data object of its kind; it and its nested reports read the
/// document with this key.
class receipt : public host::data_store {
public:
    receipt(const QString& layout, const receipt_titles& titles, const QString& job_number,
            const host::decimal& document_id);

    /// Customers get the whole receipt or none: when a part of it could not be read, or nothing prints it, the cashier
    /// is told.
    void print();
    /// The same for one that was stored before.
    void print_again();

private:
    bool whole_ = true;
};
