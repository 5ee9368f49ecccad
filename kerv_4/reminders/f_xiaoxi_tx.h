#pragma once

#include <QString>
#include <map>

#include "host/value/decimal.h"

/// Counts what needs the shop's attention today, by the names of the reminders; nothing when that fails.
std::map<QString, host::decimal> f_xiaoxi_tx();
