#include "kerv_4/reminders/f_index_jrxf.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_navi.h"

bool f_index_jrxf(const host::decimal& li_company, const host::decimal& li_store, const QString& ld_rq) {
    host::decimal sales, sale_count, recharges, recharge_count, new_members, members, appointments;
    const bool read = sqlca.select_into(
        "SELECT s.money, s.number, r.money, r.number, m.new, m.number, a.number FROM "
        "(SELECT IFNULL(SUM(order_money - reduce_money), 0) money, COUNT(*) number FROM store2.kt_order_product "
        "WHERE company_id = ? AND store_id = ? AND order_status = 1 AND order_type = 1 "
        "AND editor_time >= CONCAT(UNIX_TIMESTAMP(?))) s, "
        "(SELECT IFNULL(SUM(pay_money), 0) money, COUNT(*) number FROM store2.kt_order_recharge "
        "WHERE company_id = ? AND store_id = ? AND order_status = 1 "
        "AND editor_time >= CONCAT(UNIX_TIMESTAMP(?))) r, "
        "(SELECT COUNT(IF(FROM_UNIXTIME(createtime, '%Y-%m-%d') >= ?, 1, NULL)) new, COUNT(*) number "
        "FROM store.kt_member WHERE company_id = ? AND store_id = ? AND delete_time IS NULL) m, "
        "(SELECT COUNT(*) number FROM store.kt_appointment WHERE company_id = ? AND store_id = ? AND status = 1) a",
        {li_company, li_store, ld_rq, li_company, li_store, ld_rq, ld_rq, li_company, li_store, li_company, li_store},
        sales, sale_count, recharges, recharge_count, new_members, members, appointments);

    auto& home = *host::the<w_navi>();
    const auto show = [&](const char* figure, const QString& text) {
        home.dw_index_01.set_property(QString{figure} + ".text", read ? text : "—");
    };
    const auto grouped = [](const host::decimal& number) { return host::format(number, u"###,###,##0"); };
    show("t_pay_money", grouped(sales));
    show("t_xfid", sale_count.to_text() + "笔");
    show("t_cz_pay_money", grouped(recharges));
    show("t_czid", recharge_count.to_text() + "笔");
    show("t_add_member", grouped(new_members));
    show("t_lj_member", members > 0 ? "累计:" + grouped(members) + "个" : "累计0个");
    if (read)
        home.show_reminder("t_appointment", appointments);
    return read;
}
