#pragma once

#include <QString>

#include "host/value/decimal.h"

/// Shows the shop's figures from a day ("2024-01-05") on, and its appointments, on the home page. False when they could
/// not be read: then no figure stands there.
bool f_index_jrxf(const host::decimal& li_company, const host::decimal& li_store, const QString& ld_rq);
