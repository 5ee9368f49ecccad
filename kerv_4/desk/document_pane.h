#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// A document as on a receipt: its lines, then customer, time and amounts. Hidden until there is one.
class document_pane : public kdr_u_dw {
public:
    document_pane(host::container& parent, const host::design& placed);

    /// The document of a row of the documents list (`dw_djgl_br1`).
    void show_document(const host::data_store& documents, long row);
};
