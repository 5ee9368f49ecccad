#pragma once

#include "host/value/decimal.h"

/// Reads a member into the shared variables (`li_memberid`, `li_stay_money` …). When it gives false they still hold
/// another member: nothing may be compared with them or written from them.
[[nodiscard]] bool f_member(const host::decimal& ls_id_t);
