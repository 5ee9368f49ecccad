#include <QCoreApplication>
#include <cstdio>

#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "host/system/settings.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_2/login/w_login.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "zu_base/dbconn/f_condb.h"

namespace {

class trip_counter {
public:
    explicit trip_counter(const cut_proxy& line) : line_{line} {}
    /// Since the last call.
    int spent() {
        const auto before = std::exchange(counted_, line_.requests().size());
        return static_cast<int>(counted_ - before);
    }

private:
    const cut_proxy& line_;
    std::size_t counted_ = 0;
};

void print(const char* what, int trips, const char* queries) {
    std::printf("%-34s %5d  %s\n", what, trips, queries);
}

/// Opens the frame with the home page, until its figures are there.
void open_home_page() {
    host::open<w_frame>();
    while (!host::the<w_navi>()->st_index_rq.text().endsWith("的营业数据")) QCoreApplication::processEvents();
}

void sign_in() {
    host::open<w_login>();
    host::run_posted();
    auto& login = *host::the<w_login>();
    user::click(login.sle_uid);
    user::type("13900000102");
    user::click(login.sle_pwd);
    user::type("123456");
    user::press(Qt::Key_Return);
    open_home_page();
}

tabpage_syjz& sale_page() {
    return desk::pages().tabpage_syjz;
}

void find_member(const host::control& box, const QString& phone) {
    desk::type_into(box, phone);
    user::press(Qt::Key_Return);
}

template <class Dialog>
void pay_in_cash(const host::control& button) {
    desk::work_in<Dialog>([&] { user::click(button); },
                          [](auto& dialog) {
                              user::click(dialog.rb_xj);
                              user::press(Qt::Key_Return);
                          });
}

/// A company with 100,000 members, 5,000 goods and a million lines of orders.
void fill_company() {
    for (const char* sql : {
             "UPDATE store.kt_member SET company_id = 1, store_id = 1 WHERE company_id = 1000",
             "INSERT INTO store2.kt_product (company_id, store_id, product_name, bar_code, member_price, retail_price) "
             "SELECT 1, 1, CONCAT('商品', seq), 6900000000000 + seq, 8 + seq % 90, 10 + seq % 90 "
             "FROM store.seq_1_to_5000",
             "INSERT INTO store2.kt_order_product (company_id, store_id, member_id, order_number, order_money, "
             "editor_time, createtime) SELECT 1, 1, 1 + seq % 100000, CONCAT('X', seq), 10 + seq % 500, "
             "UNIX_TIMESTAMP() - seq * 100, UNIX_TIMESTAMP() - seq * 100 FROM store.seq_1_to_300000",
             "INSERT INTO store2.kt_order_product_info (company_id, store_id, order_id, product_id, product_name, "
             "product_number, product_price, product_money) SELECT 1, 1, 1000000 + seq DIV 3, 1 + seq % 5000, '商品', "
             "1, "
             "10, 10 FROM store.seq_1_to_1000000",
         })
        if (!sqlca.execute(sql) || !sqlca.commit())
            qFatal("%s", qPrintable(sqlca.sqlerrtext()));
}

/// Measures work over a long and thin line.
class far_desk {
public:
    static constexpr int round_trip = 50, bits_per_second = 20'000'000;

    explicit far_desk(const cut_proxy& line) : line_{line} {
        std::printf("\n%-34s %6s %8s %6s %7s %10s\n", "over 50 ms and 20 Mbit/s", "ms", "reach", "trips", "kB",
                    "line alone");
    }
    void measure(const char* what, double reach, const std::function<void()>& work) const {
        const auto before = line_.carried();
        const double taken = milliseconds(work);
        const auto after = line_.carried();
        const long trips = after.trips - before.trips, bytes = after.bytes - before.bytes;
        std::printf("%-34s %6.0f %8.0f %6ld %7.1f %10.0f  %s\n", what, taken, reach, trips,
                    static_cast<double>(bytes) / 1000,
                    static_cast<double>(trips * round_trip) + static_cast<double>(bytes) * 8000 / bits_per_second,
                    verdict(taken <= reach));
    }

private:
    const cut_proxy& line_;
};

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
    host::open_sheet<w_index_syqt>();
    host::run_posted();
    desk.measure("find a member by a part of a phone", 300, [] { find_member(sale_page().sle_member, "13855"); });
    find_member(sale_page().sle_member, "");
    user::click(sale_page().cbx_1);
    desk.measure("scan goods", 100, [] {
        user::type("6900000000001");
        user::press(Qt::Key_Return);
    });
    for (int goods = 2; goods <= 50; ++goods) {
        user::type(QString::number(6900000000000 + goods));
        user::press(Qt::Key_Return);
    }
    desk.measure("pay a sale of 50 lines", 500, [] { pay_in_cash<w_syqt_syjz>(sale_page().cb_jz); });
    if (messages.take() != QStringList{"收款成功 ..."})
        qFatal("The sale went wrong.");
    host::close(host::the<w_frame>());
    host::run_posted();
    host::set_installation(near);
    f_connectagain();
}

void count_trips() {
    cut_proxy line{host::installation().port};
    auto settings = host::installation();
    settings.port = line.port();
    host::set_installation(settings);
    f_connectagain();
    message_recorder messages;
    trip_counter trips{line};

    std::printf("\n%-34s %5s  %s\n", "the cashier waits for the server", "times",
                "once for each of these prescribed queries");
    trips.spent();
    sign_in();
    const int both = trips.spent();
    host::close(host::the<w_frame>());
    host::run_posted();
    open_home_page();
    const int home_page = trips.spent();
    print("sign in", both - home_page, "employee, visit of the shop, of the company, COMMIT, the shop's name");
    print("home page", home_page, "settings, titles of receipts, all reminders, all figures");

    host::open_sheet<w_index_syqt>();
    host::run_posted();
    QString phone;
    sqlca.select_into("SELECT phone FROM store.kt_member WHERE id = 5", {}, phone);
    const auto codes = sqlca.select("SELECT bar_code FROM store2.kt_product WHERE company_id = 1 AND bar_code <> ''");
    trips.spent();
    find_member(sale_page().sle_member, phone);
    print("find a member by phone", trips.spent(), "members, names of levels, the one found");

    user::click(sale_page().cbx_1);
    int first = 0, last = 0;
    for (const std::size_t lines : {1, 10, 50}) {
        sale_page().clear();
        find_member(sale_page().sle_member, phone);
        trips.spent();
        for (std::size_t i = 0; i < lines; ++i) {
            user::type(codes->at(i)[0].to_text());
            user::press(Qt::Key_Return);
        }
        print(qPrintable(QString{"scan a sale, lines: %1"}.arg(lines)), trips.spent(), "the goods of each line");
        pay_in_cash<w_syqt_syjz>(sale_page().cb_jz);
        last = trips.spent();
        if (messages.take() != QStringList{"收款成功 ..."})
            qFatal("A sale of %zu lines went wrong.", lines);
        if (first == 0)
            first = last;
        print("pay it", last, "coupons, balance, order, its lines, member's figures, points, stock, COMMIT");
    }
    std::printf("A sale of 50 lines takes %d trips more than one of 1, at most 3: %s\n", last - first,
                verdict(last <= first + 3));

    auto& quick = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
    find_member(quick.sle_kssy_member, phone);
    user::type("200");
    trips.spent();
    pay_in_cash<w_syqt_kssy>(quick.cb_kssy_sk);
    print("pay an amount without goods", trips.spent(),
          "coupons, balance, order, its line, member's figures, points, COMMIT");
    auto& account = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
    find_member(account.sle_cz, phone);
    user::type("200");
    trips.spent();
    pay_in_cash<w_syqt_cz>(account.cb_cz_sk);
    print("pay a recharge", trips.spent(), "member, recharge, member's figures, points, COMMIT");
    if (messages.take() != QStringList{"收款成功 ...", "会员充值成功 ..."})
        qFatal("A sale without goods or a recharge went wrong.");

    sqlca.execute("UPDATE store.kt_member SET stay_score = 100000 WHERE id = 5");
    sqlca.execute("DELETE FROM store.kt_member_card WHERE member_id = 5");
    sqlca.execute(
        "INSERT INTO store.kt_member_card (company_id, member_id, product_id, surplus_count, card_name) "
        "SELECT 1, 5, seq, 9, seq FROM seq_1_to_10");
    sqlca.commit();
    const auto compare = [&](const char* what, const host::control& box, host::data_window& offer,
                             const host::command_button& store, const char* queries) {
        int one = 0;
        for (const int lines : {1, 10}) {
            desk::type_into(box, phone);
            user::press(Qt::Key_Return);
            offer.set_focus();
            for (int line = 0; line < lines; ++line) {
                user::press(Qt::Key_Return);
                user::press(Qt::Key_Down);
            }
            trips.spent();
            user::click(store);
            const int spent = trips.spent();
            if (!messages.take().value(0).endsWith("成功 ..."))
                qFatal("To %s went wrong.", what);
            print(qPrintable(QString{"%1, lines: %2"}.arg(what).arg(lines)), spent, queries);
            if (lines == 1)
                one = spent;
            else
                std::printf("To %s takes no more trips for more lines: %s\n", what, verdict(spent == one));
        }
    };
    auto& cards = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
    compare("use count cards", cards.sle_ckkj_member, cards.dw_ckkj_02, cards.cb_ckkj,
            "document, cards, its lines, COMMIT");
    auto& points = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
    compare("exchange points", points.sle_jfdh_member, points.dw_jfdh_02, points.cb_jfdh_sk,
            "member, order, its lines, count cards, member's figures, points, stock, COMMIT");
    host::close(host::the<w_frame>());
    host::run_posted();
}
