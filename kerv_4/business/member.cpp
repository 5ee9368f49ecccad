#include "kerv_4/business/member.h"

#include "kerv/globals.h"

std::optional<member> f_member(const host::decimal& id) {
    member found;
    if (!sqlca.select_into(
            "SELECT id, sex, total_pay, all_money, give_money, use_money, stay_money, all_score, stay_score, "
            "use_score, password FROM store.kt_member WHERE id = ?",
            {id}, found.id, found.sex, found.total_pay, found.all_money, found.give_money, found.use_money,
            found.stay_money, found.all_score, found.stay_score, found.use_score, found.password))
        return {};
    return found;
}
