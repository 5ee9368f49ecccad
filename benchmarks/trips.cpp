/*
 * Counts the requests that reach the server while simulated input signs in, sells, recharges and
 * redeems, and prints each count beside the queries it may take. The program's connection is led
 * through a proxy that records requests, and one counter on that proxy is passed to all steps.
 * Since reading the counter also resets it, a step is measured by reading it once before, to drop
 * the preparation, and once after. The steps share one sign-in and one member, so they run in a
 * fixed order.
 */
#include <algorithm>
#include <cstdio>
#include <string_view>
#include <utility>

#include "benchmarks/cashier.h"
#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "host/system/settings.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/message_recorder.h"
#include "zu_base/dbconn/f_condb.h"

using namespace cashier;

namespace {

class trip_counter {
public:
    explicit trip_counter(const cut_proxy& proxy) : proxy_{proxy} {}
    /// The round trips since the last call.
    int spent() {
        // The new total replaces the old one, which is handed back: with 12 requests counted
        // before and 15 now, the result is 3.
        const auto before = std::exchange(counted_, proxy_.requests().size());
        return static_cast<int>(counted_ - before);
    }

private:
    // Only a reference, so the proxy has to outlive the counter.
    const cut_proxy& proxy_;
    std::size_t counted_ = 0;
};

/// Prints how often the work has waited for the server. It may do so once for each of the queries, `times` over.
void print(const char* what, int trips, const char* queries, int times = 1) {
    // The text sets the limit, so its commas matter: "recharge, member's figures, points, COMMIT"
    // has three and allows 4 trips. With `times` 10, a text without a comma allows 10.
    const auto most = times * (1 + std::ranges::count(std::string_view{queries}, ','));
    std::printf("%-34s %5d  %-7s  %s\n", what, trips, verdict(trips <= most), queries);
}

void count_sales(const QString& phone, trip_counter& trips, message_recorder& messages) {
    // The longest sale reads rows 0 to 49, so the shop needs at least 50 goods with a bar code.
    const auto codes = sqlca.select("SELECT bar_code FROM store2.kt_product WHERE company_id = 1 AND bar_code <> ''");
    user::click(sale_page().cbx_1);
    for (const int lines : {1, 10, 50}) {
        sale_page().clear();
        find_member(sale_page().sle_member, phone);
        trips.spent();
        for (int i = 0; i < lines; ++i) {
            user::type(codes->at(i)[0].to_text());
            user::press(Qt::Key_Return);
        }
        // Reading the counter here also starts the count for the payment below.
        print(qPrintable(QString{"scan a sale, lines: %1"}.arg(lines)), trips.spent(), "the goods of each line", lines);
        pay_in_cash<w_syqt_syjz>(sale_page().cb_jz);
        if (messages.take() != QStringList{"收款成功 ..."})
            qFatal("A sale of %d lines went wrong.", lines);
        print("pay it", trips.spent(), "coupons, order, its lines, member's figures, points, stock, COMMIT");
    }
}

void count_amounts(const QString& phone, trip_counter& trips, message_recorder& messages) {
    auto& quick = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
    find_member(quick.sle_kssy_member, phone);
    user::type("200");
    trips.spent();
    pay_in_cash<w_syqt_kssy>(quick.cb_kssy_sk);
    print("pay an amount without goods", trips.spent(), "coupons, order, its line, member's figures, points, COMMIT");
    auto& account = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
    find_member(account.sle_cz, phone);
    user::type("200");
    trips.spent();
    pay_in_cash<w_syqt_cz>(account.cb_cz_sk);
    print("pay a recharge", trips.spent(), "recharge, member's figures, points, COMMIT");
    // Both messages are checked at once and in this order; a missing or additional one ends the
    // benchmark.
    if (messages.take() != QStringList{"收款成功 ...", "会员充值成功 ..."})
        qFatal("A sale without goods or a recharge went wrong.");
}

void count_cards_and_points(const QString& phone, trip_counter& trips, message_recorder& messages) {
    sqlca.execute("UPDATE store.kt_member SET stay_score = 100000 WHERE id = 5");
    sqlca.execute("DELETE FROM store.kt_member_card WHERE member_id = 5");
    // Gives the member ten cards with the product numbers 1 to 10 and 9 uses each. The table
    // `seq_1_to_10` comes from MariaDB's sequence engine.
    sqlca.execute(
        "INSERT INTO store.kt_member_card (company_id, member_id, product_id, surplus_count, card_name) "
        "SELECT 1, 5, seq, 9, seq FROM seq_1_to_10");
    sqlca.commit();
    const auto compare = [&](const char* what, const host::control& box, host::data_window& offer,
                             const host::command_button& store, const char* queries) {
        for (const int lines : {1, 10}) {
            desk::type_into(box, phone);
            user::press(Qt::Key_Return);
            // The keys go to whatever has the focus, so it must leave the member's box before
            // lines are chosen.
            offer.set_focus();
            for (int line = 0; line < lines; ++line) {
                user::press(Qt::Key_Return);
                user::press(Qt::Key_Down);
            }
            trips.spent();
            user::click(store);
            // Without any message `value(0)` is an empty text, so silence counts as a failure too.
            if (!messages.take().value(0).endsWith("成功 ..."))
                qFatal("To %s went wrong.", what);
            print(qPrintable(QString{"%1, lines: %2"}.arg(what).arg(lines)), trips.spent(), queries);
        }
    };
    auto& cards = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
    compare("use count cards", cards.sle_ckkj_member, cards.dw_ckkj_02, cards.cb_ckkj,
            "document, cards, its lines, member's visit, COMMIT");
    auto& points = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
    compare("exchange points", points.sle_jfdh_member, points.dw_jfdh_02, points.cb_jfdh_sk,
            "member, order, its lines, count cards, member's figures, points, stock, COMMIT");
}

}  // namespace

void count_trips() {
    cut_proxy proxy{host::installation().port};
    auto settings = host::installation();
    settings.port = proxy.port();
    host::set_installation(settings);
    // The connection has to be made anew, after the port was changed, for its requests to pass
    // through the proxy.
    f_connectagain();
    message_recorder messages;
    trip_counter trips{proxy};

    std::printf("\n%-34s %5s  %-7s  %s\n", "the cashier waits for the server", "times", "",
                "once for each of these prescribed queries");
    trips.spent();
    sign_in();
    // Signing in opens the home page as well. That page is then opened alone and its count
    // subtracted: 12 for both and 9 for the page would leave 3 for the sign-in.
    const int both = trips.spent();
    host::close(host::the<w_frame>());
    host::run_posted();
    open_home_page();
    const int home_page = trips.spent();
    print("sign in", both - home_page, "employee and shop, their visit, COMMIT");
    print("home page", home_page, "settings, titles of receipts, all reminders, all figures");

    host::open_sheet<w_index_syqt>();
    host::run_posted();
    QString phone;
    sqlca.select_into("SELECT phone FROM store.kt_member WHERE id = 5", {}, phone);
    // Drops the benchmark's own query for the phone number and the opening of the sheet.
    trips.spent();
    find_member(sale_page().sle_member, phone);
    print("find a member by phone", trips.spent(), "members, the one found");

    count_sales(phone, trips, messages);
    count_amounts(phone, trips, messages);
    count_cards_and_points(phone, trips, messages);
    host::close(host::the<w_frame>());
    host::run_posted();
}
