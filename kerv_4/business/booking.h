#pragma once

#include "host/database/operation.h"
#include "host/datawindow/data_store.h"
#include "kerv/globals.h"
#include "kerv_4/business/f_today.h"

/// An operation of the shop over both databases. Everything it writes carries the same moment.
class booking : public host::operation {
public:
    explicit booking(const QString& about) : operation{sqlca, sqlca2, about} {}

    using operation::finish;
    /// Gives the key of the document, whose header was saved with it.
    std::optional<host::decimal> finish(const host::data_store& header, const std::optional<host::decimal>& id) {
        return finish(id ? header.item_text(header.row(), u"order_number") : "") ? id : std::nullopt;
    }

    const QString now = f_today();
};
