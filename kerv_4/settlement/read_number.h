#pragma once

#include <optional>

#include "host/value/decimal.h"
#include "host/window/controls.h"

/// Returns the number in a box, and 0 for an empty one. A text that is no number from 0 with at most two decimals is
/// refused: a message says why, the keyboard goes to the box, and nothing is returned.
std::optional<host::decimal> read_number(host::edit& box);
/// The same for an amount: one that the databases can't store is refused, too.
std::optional<host::decimal> read_amount(host::edit& box);
/// An amount for a box, with two decimals at least.
QString amount_text(const host::decimal& amount);

/// From these figures on the program asks whether they are meant: mostly they are codes in the wrong box. The limit of
/// a gift is the payment, that of a commission the money of its line. Change from 100 on: nobody pays with a note too
/// many.
namespace unusual {
inline constexpr int amount = 100'000, change = 100, points = 10'000, pieces = 1'000;
}
/// Asks whether a figure is meant; `shown` is its format, such as u"找零 #,##0.00 元". Enter means no, since scanners
/// send it behind each code.
bool confirm_figure(const host::decimal& figure, QStringView shown);
/// The same for what a box holds. "No" leads back there.
bool confirm_figure(host::edit& box, const host::decimal& figure, QStringView shown);
/// Asks about a discount below 10, where 9 may be short for 90: a discount is the percentage that is left to pay.
/// `outcome` says in the question what there is to pay then.
bool confirm_percent(host::edit& box, const host::decimal& percent, const QString& outcome);
