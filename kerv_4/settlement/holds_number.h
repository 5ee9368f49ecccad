#pragma once

#include "host/window/controls.h"

/// Before what was typed is used: false unless it is a number from 0 with at most two decimals, or nothing. The cashier
/// is told, and led there.
bool holds_number(host::edit& box);
/// The same for an amount: phone numbers and scanned codes are refused.
bool holds_amount(host::edit& box);
/// Before a discount is used, which is the percentage that is left to pay: asks below 10, where 9 may be short for 90.
/// `outcome` is what it comes to.
bool means_percent(host::edit& box, const QString& outcome);
