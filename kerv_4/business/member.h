#pragma once

#include <QString>
#include <optional>

#include "host/value/decimal.h"

/// What bookings need to know of a member. A walk-in customer is `member{}`.
struct member {
    host::decimal id, sex, level_id, stay_money, stay_score;
    int deleted = 0;        ///< 1 = was deleted already when this was read: can still be served
    QString password = "";  ///< the stored digest

    bool walk_in() const { return id == 0; }
};

/// Reads a member from the server; nothing when there is none, or the SELECT failed.
std::optional<member> f_member(const host::decimal& id);
/// The id of the member with this card number or, when nobody has such a card, with this id. Nothing when there is
/// none, or it could not be read.
std::optional<host::decimal> member_with_card_or_id(const QString& number);
/// Whether a member has this card or phone number; false also when that could not be read.
bool is_member_number(const QString& text);
