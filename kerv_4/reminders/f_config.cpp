#include "kerv_4/reminders/f_config.h"

#include "kerv/globals.h"
#include "zu_base/dbconn/f_condb.h"

void f_config(const host::decimal& ls_company_id_t) {
    // Without the settings a sale would give no points, and new members an empty password for their balance.
    f_read_surely("公司设置", [&] {
        sqlca.select_into(
            "SELECT many_cost, many_recharge, init_password, member_birthday, non_arrival, time_card, service_expire, "
            "arrears, member_money_low, low_stock FROM store.kt_config WHERE company_id = ? LIMIT 1",
            {ls_company_id_t}, li_many_cost, li_many_recharge, ls_init_password, li_member_birthday, li_non_arrival,
            li_time_card, li_service_expire, li_arrears, li_member_money_low, li_low_stock);
        return !sqlca.read_failed();
    });
}
