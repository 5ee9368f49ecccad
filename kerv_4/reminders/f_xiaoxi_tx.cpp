#include "kerv_4/reminders/f_xiaoxi_tx.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_navi.h"
#include "zu_base/dbconn/f_listdberror.h"

namespace {

struct reminder {
    const char* tile;
    /// Behind COUNT(*) FROM; the first two values are company and shop.
    const char* rows;
    std::vector<host::value> limits;
};

std::vector<reminder> reminders() {
    // A limit that the company has not set finds nothing.
    const auto in_days = [](const host::decimal& days) {
        return days.is_null() ? QDate{} : host::today().addDays(days.to_integer());
    };
    const auto day = [](QDate date) { return date.toString("yyyy-MM-dd"); };
    const auto birthday = [](QDate date) { return date.toString("MM-dd"); };
    const QString today = day(in_days(0));
    const QString first = birthday(in_days(0)), last = birthday(in_days(li_member_birthday));
    return {
        {"t_birthday",
         // Around the turn of the year the last day stands before the first one.
         last < first && !last.isNull()
             ? "store.kt_member WHERE company_id = ? AND store_id = ? "
               "AND (DATE_FORMAT(birthday, '%m-%d') >= ? OR DATE_FORMAT(birthday, '%m-%d') <= ?)"
             : "store.kt_member WHERE company_id = ? AND store_id = ? "
               "AND DATE_FORMAT(birthday, '%m-%d') BETWEEN ? AND ?",
         {first, last}},
        {"t_non_arrival",
         "store.kt_member WHERE company_id = ? AND store_id = ? AND delete_time IS NULL "
         "AND FROM_UNIXTIME(last_consume, '%Y-%m-%d') <= ?",
         {day(in_days(-li_non_arrival))}},
        {"t_time_card",
         "store.kt_member_card WHERE company_id = ? AND store_id = ? AND card_status = 1 AND member_id > 0 "
         "AND expire_time >= ? AND surplus_count <= ? AND surplus_count <> 0",
         {today, li_time_card}},
        {"t_service_expire",
         "store.kt_member_card WHERE company_id = ? AND store_id = ? AND card_status = 1 AND member_id > 0 "
         "AND expire_time BETWEEN ? AND ? AND surplus_count > 0",
         {today, day(in_days(li_service_expire))}},
        {"t_arrears",
         "store2.kt_order_product WHERE company_id = ? AND store_id = ? AND order_status = 2 AND delete_time IS NULL "
         "AND pay_money >= ?",
         {li_arrears}},
        {"t_member_money_low",
         "store.kt_member WHERE company_id = ? AND store_id = ? AND delete_time IS NULL AND stay_money <= ?",
         {li_member_money_low}},
        {"t_low_stock",
         "store2.kt_product_stock s JOIN store2.kt_product p ON p.id = s.product_id AND p.store_id = s.store_id "
         "WHERE s.company_id = ? AND s.store_id = ? AND s.stock <= ? AND p.product_type = 1 AND p.deletetime IS NULL",
         {li_low_stock}},
    };
}

}  // namespace

void f_xiaoxi_tx() {
    // All counts in one statement: the server may be far away.
    const auto counted = reminders();
    QStringList counts;
    std::vector<host::value> values;
    for (const auto& [tile, rows, limits] : counted) {
        counts += QString{"(SELECT COUNT(*) FROM "} + rows + ")";
        values.insert(values.end(), {li_company_id, li_store_id});
        values.insert(values.end(), limits.begin(), limits.end());
    }
    const auto show = [&](const host::row_block& found) {
        for (std::size_t i = 0; i < counted.size(); ++i)
            host::the<w_navi>()->show_reminder(counted[i].tile, found.item(static_cast<int>(i), 0).to_decimal());
    };
    read_surely([&] { return sqlca.read("SELECT " + counts.join(", "), values, show); });
}
