/*
 * Loads one member's row into the shared variables, which hold a single member at a time, so
 * reading another member replaces the figures of the last.
 */
#include "kerv_4/settlement/f_member.h"

#include "kerv/globals.h"

bool f_member(const host::decimal& ls_id_t) {
    return sqlca.select_into(
        "SELECT id, sex, total_pay, all_money, give_money, use_money, stay_money, all_score, stay_score, use_score, "
        "password FROM store.kt_member WHERE id = ?",
        {ls_id_t}, li_memberid, li_sex, li_total_pay, li_all_money, li_give_money, li_use_money, li_stay_money,
        li_all_score, li_stay_score, li_use_score, ls_member_password);
}
