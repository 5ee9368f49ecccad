/*
 * Gathers the figures in a single SELECT that joins four subqueries, for sales, recharges, members
 * and appointments. Each is an aggregate without GROUP BY and so gives exactly one row, which
 * keeps the join at one row even for a shop without orders.
 */
#include "kerv_4/reminders/f_index_jrxf.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/business/f_today.h"

std::optional<shop_figures> f_index_jrxf(const host::decimal& li_company, const host::decimal& li_store,
                                         const QString& ld_rq) {
    shop_figures found;
    const QString since = start_of_day(host::date(ld_rq));
    // An order of 100 with 10 reduced and a coupon of 5 counts as 85. `<=>` treats NULL as a plain
    // value, so orders whose is_point_convert is NULL still count. The placeholders are
    // positional: `since` comes last for sales and recharges but first for members.
    const bool read = sqlca.select_into(
        "SELECT s.money, s.number, r.money, r.number, m.new, m.number, a.number FROM "
        "(SELECT COALESCE(SUM(COALESCE(order_money, 0) - COALESCE(reduce_money, 0) - COALESCE(coupon_money, 0)), 0) "
        "money, "
        "COUNT(*) number "
        "FROM store2.kt_order_product "
        "WHERE company_id = ? AND store_id = ? AND order_status = 1 AND order_type = 1 AND NOT is_point_convert <=> 1 "
        "AND editor_time >= ?) s, "
        "(SELECT COALESCE(SUM(pay_money), 0) money, COUNT(*) number FROM store2.kt_order_recharge "
        "WHERE company_id = ? AND store_id = ? AND order_status = 1 "
        "AND editor_time >= ?) r, "
        "(SELECT COUNT(IF(createtime >= ?, 1, NULL)) new, COUNT(*) number "
        "FROM store.kt_member WHERE company_id = ? AND store_id = ? AND delete_time IS NULL) m, "
        "(SELECT COUNT(*) number FROM store.kt_appointment WHERE company_id = ? AND store_id = ? AND status = 1) a",
        {li_company, li_store, since, li_company, li_store, since, since, li_company, li_store, li_company, li_store},
        found.sales, found.sale_count, found.recharges, found.recharge_count, found.new_members, found.members,
        found.appointments);
    return read ? std::optional{found} : std::nullopt;
}
