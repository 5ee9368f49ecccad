#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_4/settlement/document_kind.h"

/// The receipt of a stored document: its layout and the nested reports read the document with this key.
class receipt : public host::data_store {
public:
    /// `member_id` is 0 or null for a walk-in customer. `job_number` is that of the employee who served.
    receipt(const document_kind& kind, const host::decimal& member_id, const QString& job_number,
            const host::decimal& document_id);

    /// Prints the whole receipt or none. Shows a message when a part of it could not be read, or the printer has a
    /// problem.
    void print();
    /// The same for a document that was stored earlier. `state` stands above the title, when it is no longer valid or
    /// not yet paid.
    void print_again(const QString& state);

private:
    bool whole_ = true;
};
