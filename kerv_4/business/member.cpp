/*
 * Looks members up in `store.kt_member` by key, card number or phone, with an empty result or
 * false both for no match and for a failed read.
 */
#include "kerv_4/business/member.h"

#include "host/value/text.h"
#include "kerv/globals.h"

std::optional<member> f_member(const host::decimal& id) {
    member found;
    if (!sqlca.select_into(
            "SELECT id, COALESCE(sex, 0), COALESCE(level_id, 0), COALESCE(stay_money, 0), "
            "COALESCE(stay_score, 0), delete_time IS NOT NULL, password FROM store.kt_member WHERE id = ?",
            {id}, found.id, found.sex, found.level_id, found.stay_money, found.stay_score, found.deleted,
            found.password))
        return {};
    return found;
}

std::optional<host::decimal> member_with_card_or_id(const QString& number) {
    host::decimal id;
    // The descending sort puts a card match before an id match: when member 900 has card 15, the
    // text "15" finds 900 and not the member with id 15.
    if (!sqlca.select_into("SELECT id FROM store.kt_member WHERE company_id = ? AND (card_number = ? OR id = ?) "
                           "ORDER BY card_number = ? DESC, id LIMIT 1",
                           {li_company_id, number, host::number(number), number}, id))
        return {};
    return id;
}

bool is_member_number(const QString& text) {
    host::decimal id;
    return sqlca.select_into(
        "SELECT id FROM store.kt_member WHERE company_id = ? AND (card_number = ? OR phone = ?) LIMIT 1",
        {li_company_id, text, host::unspaced_number(text)}, id);
}
