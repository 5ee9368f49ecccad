#pragma once

#include <QString>
#include <optional>

#include "host/value/decimal.h"

struct shop_figures {
    host::decimal sales, sale_count, recharges, recharge_count, new_members;
    host::decimal members, appointments;  ///< in all, not only since that day
};

/// Returns the shop's figures from a day ("2024-01-05") on; nothing when they could not be read.
std::optional<shop_figures> f_index_jrxf(const host::decimal& li_company, const host::decimal& li_store,
                                         const QString& ld_rq);
