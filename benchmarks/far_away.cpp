#include <QCoreApplication>
#include <cstdio>

#include "benchmarks/cashier.h"
#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "host/system/settings.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/module_menu/open_page.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/reminders/w_xiaoxi_tx.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/message_recorder.h"
#include "zu_base/dbconn/f_condb.h"

using namespace cashier;

namespace {

/// A company of five shops: each has 20,000 members and a year of some 180 sales a day. All sell the same 5,000 goods.
void fill_company() {
    for (const char* sql : {
             "SET GLOBAL innodb_buffer_pool_size = 512 << 20",  // room for all, as on a server of its own
             "INSERT INTO store.kt_store (id, store_name) VALUES (4, '青禾美业·城东店'), (5, '青禾美业·学府路店'), "
             "(6, '青禾美业·滨江店')",
             // Half of the members were here in the last two months, few of the others will come again.
             "UPDATE store.kt_member SET company_id = 1, store_id = ELT(1 + id % 5, 1, 2, 4, 5, 6), level_id = 1 + id "
             "% 4, "
             "birthday = CURDATE() - INTERVAL 7000 + CRC32(CONCAT('a', id)) % 15000 DAY, "
             "createtime = UNIX_TIMESTAMP() - CRC32(CONCAT('b', id)) % (3 * 365 * 86400), "
             "last_consume = FLOOR(UNIX_TIMESTAMP() - POW(CRC32(CONCAT('c', id)) % 1000 / 1000, 3) * 365 * 86400), "
             "recommend_id = IF(id % 4, 0, id - 3), address = CONCAT('人民路 ', id % 300, ' 号 ', id % 18, '02 室') "
             "WHERE company_id = 1000",
             "INSERT INTO store2.kt_product (id, company_id, store_id, product_name, bar_code, sort_id, member_price, "
             "retail_price) SELECT 10000 + seq, 1, 1, CONCAT('修护洗发水 ', seq, ' 号'), 6900000000000 + seq, 1 + seq "
             "% 5, "
             "8 + seq % 90, 10 + seq % 90 FROM store.seq_1_to_5000",
             "INSERT INTO store2.kt_product_stock (company_id, store_id, product_id, stock) "
             "SELECT 1, s.id, p.id, CRC32(CONCAT(s.id, p.id)) % 100 FROM store2.kt_product p JOIN store.kt_store s "
             "ON s.id <> 3 WHERE p.id > 10000",
             "INSERT INTO store.kt_member_card (company_id, store_id, member_id, product_id, all_count, surplus_count, "
             "use_count, card_name, card_money, expire_time) SELECT 1, store_id, id, 10000 + id % 50, 10, id DIV 7 % "
             "11, "
             "10 - id DIV 7 % 11, '头皮护理', 80, CURDATE() - INTERVAL 1 YEAR + INTERVAL CRC32(id) % 730 DAY FROM "
             "store.kt_member "
             "WHERE company_id = 1 AND id % 2",
             "INSERT INTO store2.kt_order_product (id, company_id, store_id, member_id, employee_id, order_number, "
             "order_name, order_money, pay_money, product_number, pay_id, editor_time, createtime) "
             "SELECT 1000000 + seq, 1, ELT(1 + seq % 5, 1, 2, 4, 5, 6), IF(seq % 4, seq * 7 % 100000, 0), 1 + seq % 7, "
             "CONCAT('SP', FROM_UNIXTIME(UNIX_TIMESTAMP() - seq * 94, '%Y%m%d%H%i%s'), '00'), '修护洗发水等多个商品', "
             "30 + seq % 500, 30 + seq % 500, 3, 4, UNIX_TIMESTAMP() - seq * 94, UNIX_TIMESTAMP() - seq * 94 "
             "FROM store.seq_1_to_333333",
             "INSERT INTO store2.kt_order_product_info (company_id, store_id, order_id, product_id, product_name, "
             "product_number, product_price, product_money) SELECT 1, ELT(1 + seq DIV 3 % 5, 1, 2, 4, 5, 6), "
             "1000000 + seq DIV 3, 10001 + seq % 5000, CONCAT('修护洗发水 ', 1 + seq % 5000, ' 号'), 1, 10, 10 "
             "FROM store.seq_3_to_999999",
             "ANALYZE TABLE store.kt_member, store.kt_member_card, store2.kt_product, store2.kt_product_stock, "
             "store2.kt_order_product, store2.kt_order_product_info",
         })
        if (!sqlca.execute(sql) || !sqlca.commit())
            qFatal("%s", qPrintable(sqlca.sqlerrtext()));
}

/// Works over a long and thin line, and prints a line of the table for each thing done.
class far_desk {
public:
    static constexpr int round_trip = 50, bits_per_second = 20'000'000;

    explicit far_desk(const cut_proxy& line) : line_{line} {
        std::printf("\n%-44s %5s %6s %6s %6s %11s\n", "over 50 ms and 20 Mbit/s", "ms", "reach", "trips", "kB",
                    "line alone");
    }
    void measure(const char* what, double reach, const std::function<void()>& work) const {
        const auto before = line_.carried();
        const double taken = milliseconds([&] {
            work();
            QCoreApplication::processEvents();  // until it is painted
        });
        const auto after = line_.carried();
        const long trips = after.trips - before.trips, bytes = after.bytes - before.bytes;
        std::printf("%-44s %5.0f %6.0f %6ld %6.1f %8.0f ms  %s\n", what, taken, reach, trips,
                    static_cast<double>(bytes) / 1000,
                    static_cast<double>(trips * round_trip) + static_cast<double>(bytes) * 8000 / bits_per_second,
                    verdict(taken <= reach));
        std::fflush(stdout);
    }

private:
    const cut_proxy& line_;
};

void open_tile(const QString& tile) {
    host::run_later([] { host::close(host::the<w_xiaoxi_tx>()); });
    open_reminder(tile);
}

void sell(const far_desk& desk, message_recorder& messages) {
    host::open_sheet<w_index_syqt>();
    host::run_posted();
    for (const auto& [what, text] :
         {std::pair{"a phone", "3855"}, {"a name", "晓"}, {"a plate", "E12"}, {"a card", "16123"}})
        desk.measure(qPrintable(QString{"find a member by a part of %1"}.arg(what)), 300,
                     [text = text] { find_member(sale_page().sle_member, text); });
    QString phone;
    sqlca.select_into("SELECT phone FROM store.kt_member WHERE id = 50000", {}, phone);
    desk.measure("serve the only member with a phone", 300, [&] { find_member(sale_page().sle_member, phone); });
    user::click(sale_page().cbx_1);
    desk.measure("scan goods", 100, [] { scan("6900000000001"); });
    for (int goods = 2; goods <= 50; ++goods) scan(QString::number(6900000000000 + goods));
    desk.measure("pay a sale of 50 lines", 500, [] { pay_in_cash<w_syqt_syjz>(sale_page().cb_jz); });

    find_member(sale_page().sle_member, phone);
    for (int goods = 1; goods <= 5; ++goods) scan(QString::number(6900000000000 + goods));
    messages.answer({1});
    user::click(sale_page().cb_gd);
    auto& waiting = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
    user::click(waiting.rb_hy_zt);
    waiting.dw_gd_01.scroll_to_row(waiting.dw_gd_01.row_count());
    desk.measure("resume a suspended order", 400, [&] { user::click(waiting.cb_gd_sk); });
    sale_page().clear();
    if (messages.take() != QStringList{"收款成功 ...", "确定挂单操作吗 !", "挂单成功 ..."})
        qFatal("A sale went wrong.");
}

void look_at_documents(const far_desk& desk) {
    auto& documents = desk::turn_to(&w_index_syqt::pages::tabpage_ywdj);
    const QDate yesterday = QDate::currentDate().addDays(-1);
    documents.uo_rq_1.of_setdate(yesterday);
    documents.uo_rq_2.of_setdate(yesterday);
    desk.measure("open a day's documents", 400, [&] { user::click(documents.cb_5); });
    desk.measure("show one's details", 400, [&] { documents.dw_djgl_br.doubleclicked(0, 0, 1, {}); });
}

}  // namespace

void work_from_afar() {
    fill_company();
    cut_proxy line{host::installation().port};
    line.move_away(std::chrono::milliseconds{far_desk::round_trip}, far_desk::bits_per_second);
    auto settings = host::installation();
    const auto near = settings;
    settings.server = "0.0.0.0";  // this computer, though the program doesn't know
    settings.port = line.port();
    settings.encryption = "no";
    host::set_installation(settings);
    f_connectagain();
    message_recorder messages;
    const far_desk desk{line};
    desk.measure("sign in, home page with all figures", 700, sign_in);
    desk.measure("open a tile's list: birthdays", 300, [] { open_tile("t_birthday"); });
    desk.measure("open a tile's list: long away", 300, [] { open_tile("t_non_arrival"); });
    sell(desk, messages);
    look_at_documents(desk);
    desk.measure("member centre, 20,000 members", 1000, [] {
        host::open_sheet<w_index_member>();
        host::run_posted();
    });
    host::close(host::the<w_frame>());
    host::run_posted();
    host::set_installation(near);
    f_connectagain();
}
