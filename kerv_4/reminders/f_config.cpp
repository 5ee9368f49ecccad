#include "kerv_4/reminders/f_config.h"

#include "host/window/application.h"
#include "kerv/globals.h"

void f_config(const host::decimal& ls_company_id_t) {
    const bool read = sqlca.select_into(
        "SELECT many_cost, many_recharge, init_password, member_birthday, non_arrival, time_card, service_expire, "
        "arrears, member_money_low, low_stock FROM store.kt_config WHERE company_id = ? ORDER BY id LIMIT 1",
        {ls_company_id_t}, li_many_cost, li_many_recharge, ls_init_password, li_member_birthday, li_non_arrival,
        li_time_card, li_service_expire, li_arrears, li_member_money_low, li_low_stock);
    // Going on would give no points, and new members an empty password for their balance.
    if (!read && sqlca.sqlcode() < 0)
        host::message_box("警告", "未能读取公司设置：积分和会员初始密码无效，请退出后重新登录 ...",
                          host::icon::exclamation);
}
