#pragma once

#include "host/database/operation.h"
#include "host/datawindow/data_store.h"
#include "kerv/globals.h"
#include "kerv_4/business/f_today.h"

/// An operation of the shop over both databases. Everything it writes carries the same moment.
class booking : public host::operation {
public:
    explicit booking(subject about) : operation{sqlca, sqlca2, std::move(about)} {}

    /// See operation.
    static std::optional<bool> has_stored(const std::weak_ptr<const void>& entries) {
        return operation::has_stored(sqlca, entries);
    }

    using operation::finish;
    /// Gives the key of the document whose header was saved, or had been before.
    std::optional<host::decimal> finish(const host::data_store& header, const std::optional<host::decimal>& id) {
        document made;
        if (id)
            made = {*id, header.item_text(header.row(), u"order_number")};
        return finish(made) ? std::optional{made.id.to_decimal()} : std::nullopt;
    }

    const QString now = f_today();
};

/// What stands in some columns of a list, in all if none are named: by this a booking knows its entries again.
QString content_of(const host::data_store& rows, std::initializer_list<QStringView> columns = {});
/// The same of commissions.
QString earned_by(const host::data_store& commissions);
