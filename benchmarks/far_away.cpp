/*
 * Times a cashier's work at the far end of a slow line. work_from_afar() fills the database
 * directly, then puts a proxy with a delay and a limited speed between the program and the server,
 * and reconnects through it. Each task runs five times in far_desk::measure(), which compares the
 * best time with a target and with what the line alone would take. The tasks build on each other:
 * signing in leaves the frame open for those after it, and the sales leave their sheet to the
 * documents.
 */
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
    // The UPDATE moves the members that members::fill() wrote for company 1000 into company 1, so
    // a query for company 1000 no longer finds them. Later statements build on earlier ones: cards
    // need the moved members, stock needs the new goods. Sales lie 94 seconds apart, so 333,333 of
    // them span some 363 days, and 86,400 / 94 = 919 a day make about 184 for each of five shops.
    // Sequence numbers 3, 4 and 5 divided by 3 give order 1000001, so an order has three lines,
    // but for the last.
    for (const char* sql : {
             "SET GLOBAL innodb_buffer_pool_size = 512 << 20",  // room for all, as on a server of its own
             "INSERT INTO store.kt_store (id, store_name) VALUES (4, '青禾美业·城东店'), (5, '青禾美业·学府路店'), "
             "(6, '青禾美业·滨江店')",
             // Half of the members were here in the last two months, a fifth has stayed away for half a year.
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

/// Measures a cashier's work over a slow connection, and prints a line of the table for each piece of it.
class far_desk {
public:
    explicit far_desk(cut_proxy& proxy) : proxy_{proxy} {
        proxy.move_away(round_trip, bits_per_second);
        std::printf("\n%-44s %5s %6s %6s %6s %11s\n", "over 50 ms and 20 Mbit/s", "ms", "reach", "trips", "kB",
                    "line alone");
    }
    /// The best of five rounds counts. `before` prepares each of them without the delay.
    void measure(
        const char* what, double reach, const std::function<void()>& work,
        const std::function<void()>& before = [] {}) const {
        double best = std::numeric_limits<double>::infinity();
        cut_proxy::traffic used;
        for (int round = 0; round < 5; ++round) {
            proxy_.set_delay({});
            before();
            proxy_.set_delay(round_trip);
            // Taken after the preparation, so that its trips and bytes do not count.
            const auto start = proxy_.carried();
            best = std::min(best, duration([&] {
                                work();
                                QCoreApplication::processEvents();  // until it is painted
                            }));
            const auto end = proxy_.carried();
            // Overwritten in each round: the traffic shown is that of the last round, while the
            // time is that of the best.
            used = {end.round_trips - start.round_trips, end.bytes - start.bytes};
        }
        // Bytes times 8 bits times 1000 ms, divided by the speed. Four round trips and 100,000
        // bytes give 4 * 50 + 40 = 240 ms.
        const double alone = static_cast<double>(used.round_trips * round_trip.count()) +
                             static_cast<double>(used.bytes) * 8000 / bits_per_second;
        // If the line alone takes longer than the target, as seven trips (350 ms) do with a target
        // of 300, no program could reach it. verdict() is then not called, so the line does not
        // count as missed.
        std::printf("%-44s %5.0f %6.0f %6ld %6.1f %8.0f ms  %s\n", what, best, reach, used.round_trips,
                    static_cast<double>(used.bytes) / 1000, alone,
                    alone > reach ? "beyond this line" : verdict(best <= reach));
        std::fflush(stdout);
    }

private:
    static constexpr std::chrono::milliseconds round_trip{50};
    static constexpr int bits_per_second = 20'000'000;

    cut_proxy& proxy_;
};

// Lets each round of the sign-in start without a frame. With none open, it just runs what has been
// posted.
void close_frame() {
    if (const auto frame = host::the<w_frame>())
        host::close(*frame);
    host::run_posted();
}

// The closing is queued before the list opens, so that it does not depend on open_reminder()
// returning first.
void open_tile(const QString& tile) {
    host::run_later([] { host::close(host::the<w_xiaoxi_tx>()); });
    open_reminder(tile);
}

// Works on one sale page throughout, so each preparation here begins by clearing what the round
// before has left.
void sell(const far_desk& desk, message_recorder& messages) {
    host::open_sheet<w_index_syqt>();
    host::run_posted();
    auto& page = sale_page();
    for (const auto& [what, text] :
         {std::pair{"phone", "3855"}, {"name", "晓"}, {"plate", "E12"}, {"card number", "16123"}})
        desk.measure(qPrintable(QString{"find members by a part of a %1"}.arg(what)), 300,
                     [&, text = text] { find_member(page.sle_member, text); });
    QString phone;
    // fill() computes the phone numbers from a checksum, so the full number has to be read from
    // the database.
    sqlca.select_into("SELECT phone FROM store.kt_member WHERE id = 50000", {}, phone);
    const auto serve = [&] { find_member(page.sle_member, phone); };
    // Leaves a sale with member 50000 and the given number of different goods: start(5) scans
    // 6900000000001 to 6900000000005, bar codes that fill_company() wrote. Zero lines leave just
    // the member.
    const auto start = [&](int lines) {
        page.clear();
        serve();
        for (int goods = 1; goods <= lines; ++goods) scan(QString::number(6900000000000 + goods));
    };
    desk.measure("find the one with a phone number", 300, serve, [&] { page.clear(); });
    user::click(page.cbx_1);
    // Each round scans into a sale without goods, so it does not meet the line of the round
    // before.
    desk.measure("scan goods", 100, [] { scan("6900000000001"); }, [&] { start(0); });
    desk.measure("pay a sale of 50 lines", 500, [&] { pay_in_cash<w_syqt_syjz>(page.cb_jz); }, [&] { start(50); });
    // Five rounds must give five of these messages; otherwise a measured time belongs to a payment
    // that failed. The number has to change together with the rounds in measure().
    if (messages.take().count("收款成功 ...") != 5)
        qFatal("A sale went wrong.");

    // Suspends an order of five lines for the rounds to resume. The check of the row count below
    // relies on this five.
    start(5);
    messages.answer({1});
    user::click(page.cb_gd);
    auto& waiting = desk::pages().tabpage_gdlb;
    desk.measure(
        "resume a suspended order", 400, [&] { user::click(waiting.cb_gd_sk); },
        [&] {
            page.clear();
            desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
            user::click(waiting.rb_hy_zt);
            // Rows count from 1, so row_count() is also the number of the last row.
            waiting.dw_gd_01.scroll_to_row(waiting.dw_gd_01.row_count());
        });
    if (page.dw_syjz_1.row_count() != 5)
        qFatal("An order was not resumed.");
    page.clear();
}

void look_at_documents(const far_desk& desk) {
    auto& documents = desk::turn_to(&w_index_syqt::pages::tabpage_ywdj);
    // The sales reach back from now, so yesterday is a full day of them, while the number for
    // today would depend on the hour.
    const QDate yesterday = QDate::currentDate().addDays(-1);
    documents.uo_rq_1.of_setdate(yesterday);
    documents.uo_rq_2.of_setdate(yesterday);
    desk.measure("open a day's documents", 400, [&] { user::click(documents.cb_5); });
    // Needs the list that the measurement before has filled, and calls the handler directly
    // instead of clicking.
    desk.measure("show one's details", 400, [&] { documents.dw_djgl_br.doubleclicked(0, 0, 1, {}); });
}

}  // namespace

// The order of the steps matters: the data goes in over the direct connection, the settings get
// the proxy's port, the proxy gets its delay, and then f_connectagain() connects, so that the work
// passes through the proxy. The proxy ends with this function; main() puts the shop's own settings
// back before it runs a table.
void work_from_afar() {
    fill_company();
    cut_proxy proxy{host::installation().port};
    auto settings = host::installation();
    settings.port = proxy.port();
    host::set_installation(settings);
    const far_desk desk{proxy};
    f_connectagain();
    message_recorder messages;
    // close_frame() makes each round sign in anew. The frame of the last round stays open for the
    // tiles and sheets that follow.
    desk.measure("sign in, home page with all figures", 700, sign_in, close_frame);
    desk.measure("open a tile's list: birthdays", 300, [] { open_tile("t_birthday"); });
    desk.measure("open a tile's list: long away", 300, [] { open_tile("t_non_arrival"); });
    sell(desk, messages);
    look_at_documents(desk);
    // Closes the sheet of the round before, so that each round builds it anew instead of coming
    // back to an open one.
    desk.measure(
        "member centre, 20,000 members", 1000,
        [] {
            host::open_sheet<w_index_member>();
            host::run_posted();
        },
        [] {
            if (const auto centre = host::the<w_index_member>())
                host::close(*centre);
        });
    close_frame();
}
