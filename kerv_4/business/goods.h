#pragma once

#include <optional>

#include "host/value/decimal.h"

/// Goods or a service, as a sale needs them.
struct goods {
    host::decimal id, images_id, buy_price, member_price, retail_price;
    QString product_name;
    host::decimal product_type;   ///< 1 goods, 2 service
    host::decimal expire_day;     ///< how long the bought card of a service is valid; 0 for ever
    host::decimal convert_point;  ///< what one costs in points; 0 = not offered for points
};

// These return nothing when the company has no such goods, or when they could not be read: see `sqlca.read_failed()`.

std::optional<goods> goods_with_id(const host::decimal& id);
/// Finds the goods with this code, in any letter case. Digits alone also find a code that differs in leading zeros
/// only.
std::optional<goods> goods_with_code(const QString& bar_code);
/// The digits of a code without leading zeros; empty when it has other characters too.
QString digits_of(const QString& bar_code);
