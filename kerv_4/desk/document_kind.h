#pragma once

#include "kerv_4/settlement/receipt.h"

/// What kind of document a number belongs to: its first two letters tell.
struct document_kind {
    const char *letters, *name;
    const char *details, *receipt;  ///< the data objects that show and print it
    const receipt_titles& titles;

    /// Null for a number of another make.
    static const document_kind* of(const QString& order_number);
};
