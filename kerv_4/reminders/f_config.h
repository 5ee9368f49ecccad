#pragma once

#include "host/value/decimal.h"

/// Reads the company's settings into the shared variables (`li_many_cost` … `li_low_stock`). Without a row they stay as
/// they are: no points, no initial password, thresholds of 0.
void f_config(const host::decimal& ls_company_id_t);
