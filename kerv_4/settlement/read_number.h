#pragma once

#include <optional>

#include "host/value/decimal.h"
#include "host/window/controls.h"

/// Returns the number in a box, and 0 for an empty one. A text that is no number from 0 with at most two decimals is
/// refused: a message says why, the keyboard goes to the box, and nothing is returned.
std::optional<host::decimal> read_number(host::edit& box);
/// The same for an amount: phone numbers and scanned codes are refused, too.
std::optional<host::decimal> read_amount(host::edit& box);
/// Asks about a discount below 10, where 9 may be short for 90: a discount is the percentage that is left to pay.
/// `outcome` says in the question what there is to pay then.
bool confirm_percent(host::edit& box, const host::decimal& percent, const QString& outcome);
