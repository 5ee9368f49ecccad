/*
 * Defines the reminders once and derives the rest from that list: the tiles of the home page and
 * the counting SELECTs. The arguments are positional, so their order has to match what each data
 * object expects. Dates and limits are worked out on each call, so a caller that needs current
 * ones calls reminders() again.
 */
#include "kerv_4/reminders/reminder.h"

#include "host/datawindow/data_store.h"
#include "host/datawindow/statements.h"
#include "host/value/text.h"
#include "kerv/globals.h"

std::vector<reminder> reminders() {
    // A limit that is not set gives a null argument instead of a date.
    const auto in_days = [](const host::decimal& days, const char* format) {
        return days.is_null() ? host::value{} : host::today().addDays(days.to_integer()).toString(format);
    };
    constexpr auto day = "yyyy-MM-dd", birthday = "MM-dd";
    const host::value company = li_company_id, shop = li_store_id, today = in_days(0, day);
    // Both birthday bounds are null when the limit is null; otherwise the first is today. They
    // carry no year: on 30 December a limit of 5 gives 12-30 and 01-04. The bound for the last
    // visit lies in the past, hence the minus.
    return {
        {"birthday",
         "顾客生日",
         "birthday.png",
         "dw_birthday_tx",
         "",
         {company, shop, in_days(li_member_birthday.is_null() ? li_member_birthday : 0, birthday),
          in_days(li_member_birthday, birthday)}},
        {"appointment", "预约人数", "3.png", "dw_appointment_tx", "", {company, shop}},
        {"non_arrival",
         "久未到店",
         "absent.png",
         "dw_non_arrival_tx",
         "last_consume D",
         {company, shop, in_days(-li_non_arrival, day)}},
        {"time_card", "次卡不足", "1.png", "dw_time_card_tx", "owner D", {company, shop, li_time_card, today}},
        {"service_expire",
         "卡项到期",
         "expire.png",
         "dw_service_expire_tx",
         "expire_time D",
         {company, shop, today, in_days(li_service_expire, day)}},
        {"arrears", "顾客欠款", "58.png", "dw_arrears_tx", "pay_money D", {company, shop, li_arrears}},
        {"member_money_low",
         "余额不足",
         "balance.png",
         "dw_member_money_low_tx",
         "stay_money A",
         {company, shop, li_member_money_low}},
        {"low_stock", "库存不足", "stock.png", "dw_low_stock_tx", "", {company, shop, li_low_stock}},
    };
}

QString reminder_tiles() {
    constexpr int width = 776, height = 468;
    QString layout;
    int number = 0;
    for (const auto& reminder : reminders()) {
        // The tiles fill each line from the left: number 5, the sixth tile, gets x = 776 and y =
        // 468.
        const int x = number % tiles_in_a_line * width, y = number / tiles_in_a_line * height;
        ++number;
        layout += QString{R"(
roundrectangle(band=detail name=r_%1 x=%2 y=%3 width=712 height=412 ellipsewidth=64 ellipseheight=56
  pen.style=5 brush.color=16643310 pointer="HyperLink!")
bitmap(band=detail name=p_%1 filename="pic\%4" x=%5 y=%6 width=183 height=160 pointer="HyperLink!")
text(band=detail name=t_%1 text="%7：" x=%2 y=%8 width=712 height=72 alignment=2 color=3615263 background.mode=1
  pointer="HyperLink!"))"}
                      .arg(reminder.name)
                      .arg(x)
                      .arg(y + 56)
                      .arg(reminder.picture)
                      .arg(x + 265)
                      .arg(y + 124)
                      .arg(reminder.caption)
                      .arg(y + 328);
    }
    // Rounds up, so that a part-filled line gets its full height: 8 tiles give 2 lines, 9 give 3.
    const int lines = (number + tiles_in_a_line - 1) / tiles_in_a_line;
    host::definition::provide(
        "dw_index_02",
        QString{"datawindow(color=16777215) detail(height=%1 font.height=-10)"}.arg(lines * height) + layout);
    return "dw_index_02";
}

// Wraps the list's own SELECT as a subquery, so the count follows the same conditions as the list.
// The reminder's sort order is left out, as it can't change a count.
counting count_of(const reminder& reminder) {
    host::data_store list;
    list.set_dataobject(reminder.dataobject);
    auto rows = host::reading(list.layout(), reminder.arguments);
    return {"SELECT COUNT(*) number FROM (" + rows.sql + ") listed", std::move(rows.arguments)};
}
