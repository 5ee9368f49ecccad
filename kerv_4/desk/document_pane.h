#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// What the documents list says about the document of a row that isn't paid, or was taken back; "" for a paid one.
QString state_unless_paid(const host::data_store& documents, long row);

/// A document as on a receipt: its lines, then customer, time and amounts. Hidden until there is one.
class document_pane : public kdr_u_dw {
public:
    document_pane(host::container& parent, const host::design& placed);

    /// The document of a row of the documents list (`dw_djgl_br1`).
    void show_document(const host::data_store& documents, long row);
};
