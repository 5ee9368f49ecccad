#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_4/settlement/document_kind.h"

/// The receipt of a stored document: its layout and the nested reports read the one with this key.
class receipt : public host::data_store {
public:
    /// `member_id` is 0 or null for a walk-in customer. `job_number` is that of the employee who served.
    receipt(const document_kind& kind, const host::decimal& member_id, const QString& job_number,
            const host::decimal& document_id);

    /// Customers get the whole receipt or none: when a part of it could not be read, or nothing prints it, the cashier
    /// is told.
    void print();
    /// The same for one that was stored before.
    void print_again();

private:
    bool whole_ = true;
};
