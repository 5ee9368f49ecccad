#include "kerv_4/reminders/reminder.h"

#include "host/datawindow/data_store.h"
#include "host/datawindow/statements.h"
#include "host/value/text.h"
#include "kerv/globals.h"

std::vector<reminder> reminders() {
    const auto in_days = [](const host::decimal& days, const char* format) {
        return days.is_null() ? host::value{} : host::today().addDays(days.to_integer()).toString(format);
    };
    constexpr auto day = "yyyy-MM-dd", birthday = "MM-dd";
    const host::value company = li_company_id, shop = li_store_id, today = in_days(0, day);
    return {
        {"t_birthday",
         "顾客生日",
         "dw_birthday_tx",
         "",
         {company, shop, in_days(li_member_birthday.is_null() ? li_member_birthday : 0, birthday),
          in_days(li_member_birthday, birthday)}},
        {"t_appointment", "预约人数", "dw_appointment_tx", "", {company, shop}},
        {"t_non_arrival",
         "久未到店",
         "dw_non_arrival_tx",
         "last_consume D",
         {company, shop, in_days(-li_non_arrival, day)}},
        {"t_time_card", "次卡不足", "dw_time_card_tx", "owner D", {company, shop, li_time_card, today}},
        {"t_service_expire",
         "卡项到期",
         "dw_service_expire_tx",
         "expire_time D",
         {company, shop, today, in_days(li_service_expire, day)}},
        {"t_arrears", "顾客欠款", "dw_arrears_tx", "pay_money D", {company, shop, li_arrears}},
        {"t_member_money_low",
         "余额不足",
         "dw_member_money_low_tx",
         "stay_money A",
         {company, shop, li_member_money_low}},
        {"t_low_stock", "库存不足", "dw_low_stock_tx", "", {company, shop, li_low_stock}},
    };
}

counting count_of(const reminder& reminder) {
    host::data_store list;
    list.set_dataobject(reminder.dataobject);
    auto rows = host::reading(list.layout(), reminder.arguments);
    return {"SELECT COUNT(*) number FROM (" + rows.sql + ") listed", std::move(rows.arguments)};
}
