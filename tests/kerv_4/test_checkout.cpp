/*
 * Takes payments through the checkout window as a cashier would and compares the stored orders,
 * member account, points, count cards, coupons, stock and commissions with expected rows. A test
 * fills the cart with fill_desk, works in the window through at_checkout, confirms with pay and
 * reads the tables back with read. Several tests break the connection or make the server refuse a
 * write, and check that nothing is half stored and that a second confirm stores the sale once. The
 * tests share one till and one sale page, while init puts member 5, the stock and the coupon back
 * before each test and each data row. Messages must be taken by the test that causes them.
 */
#include <QtTest>

#include "host/printing/printers.h"
#include "host/system/registry.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv/password.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/print_server.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using sale_page::add_line, sale_page::page;

namespace {

// These are ids in the tables: shampoo and haircut are products, regular is the member whose
// account init resets. An order without a member is stored with member_id 0, which is walk_in.
constexpr int shampoo = 67, haircut = 1, regular = 5, walk_in = 0;

w_syqt_syjz& checkout() {
    return *host::the<w_syqt_syjz>();
}

// Commits at once, so that the change is visible to the till like one made elsewhere. A failed
// check leaves only this function, and the test calling it goes on.
void run(const QString& sql, std::initializer_list<host::value> arguments = {}) {
    QVERIFY2(sqlca.execute(sql, arguments) && sqlca.commit(), qPrintable(sqlca.sqlerrtext()));
}
/// One row as text.
QString read(const QString& sql, std::initializer_list<host::value> arguments = {}) {
    // Joins the columns of all rows with single spaces. An empty column still adds its separator,
    // which is why some expected texts start with a space or hold two in a row.
    const auto rows = sqlca.select(sql, arguments);
    QStringList texts;
    for (const auto& row : rows.value())
        for (const auto& column : row) texts += column.to_text();
    // Ends the transaction that the query began, so that the next read doesn't work on an old
    // snapshot.
    sqlca.rollback();
    return texts.join(' ');
}

/// Puts two bottles and a haircut into the cart, 100.00 together.
void fill_desk(int customer) {
    page().clear();
    if (customer == walk_in)
        QVERIFY(page().customer.restore(0));
    else
        QVERIFY(page().customer.take(customer));
    // 2 x 30 and 40 make the 100.00. The shampoo, of type 1, is taken from stock; the haircut, of
    // type 2, gives a member a count card. One cart thus reaches both kinds of booking.
    add_line({.id = shampoo, .buy_price = 20, .product_name = "洗发水", .product_type = 1}, 30, 2);
    add_line({.id = haircut, .buy_price = 30, .product_name = "洗剪吹", .product_type = 2}, 40);
}

void add_commission() {
    const long before = page().dw_sy_tc.row_count();
    sale_page::commission(1, "周子豪", "5");
    QCOMPARE(page().dw_sy_tc.row_count(), before + 1);
}

/// Works in the checkout, which must open.
void at_checkout(const std::function<void()>& work) {
    // Without this flag a checkout that never opened would skip the work and its checks, and the
    // test could pass. The window must also be gone at the end, whether paid or not.
    bool opened = false;
    sale_page::at_checkout([&] {
        opened = true;
        work();
    });
    QVERIFY(opened && !host::the<w_syqt_syjz>());
}

void choose_first_coupon() {
    // The click opens the list of coupons. The position of the double click falls on its first
    // row; the second row is 100 lower, as takes_a_better_coupon uses it.
    user::click(checkout().st_yhq);
    user::double_click(checkout().dw_yhq, 300, 150);
}

// The password box shows only while the balance pays, so the same call confirms every method. For
// the others Enter alone is enough.
void pay() {
    if (checkout().sle_pass.visible())
        user::type("888888");
    user::press(Qt::Key_Return);
}

const QString orders = "SELECT COUNT(*) FROM store2.kt_order_product";
const QString order =
    "SELECT pay_id, order_money, reduce_money, coupon_money, use_balance, pay_money, give_score "
    "FROM store2.kt_order_product WHERE id = ?";
const QString account =
    "SELECT total_pay, use_money, stay_money, all_score, stay_score FROM store.kt_member WHERE id = 5";
/// Points in the ledger, uses on count cards, coupons used, commissions paid, stock.
const QString bookings =
    "SELECT (SELECT GROUP_CONCAT(member_id, ':', score_count) FROM store2.kt_member_score_record WHERE order_id = "
    "o.id), "
    "(SELECT GROUP_CONCAT(member_id, ':', all_count, ':', surplus_count) FROM store.kt_member_card "
    "WHERE order_id = o.id), "
    "(SELECT COUNT(*) FROM store.kt_member_coupon WHERE id = o.coupon_id AND coupon_status = 2), "
    "(SELECT COUNT(*) FROM store2.kt_order_product_percent WHERE order_id = o.id AND status = 1), "
    "(SELECT stock FROM store2.kt_product_stock WHERE store_id = 1 AND product_id = 67) "
    "FROM store2.kt_order_product o WHERE id = ?";

// The highest id is the newest order. A resumed order keeps its id, so paying it doesn't change
// this result.
QString last_order() {
    return read("SELECT MAX(id) FROM store2.kt_order_product");
}

}  // namespace

// Stored orders stay in the table from test to test, so the tests compare counts with those from
// before the sale, or look at the newest order, and never expect a fixed number.
class test_checkout : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // The till has to exist before the statements and the sale page below. It is optional so
        // that cleanupTestCase can end it, and not the destructor of the test object.
        till_.emplace();
        // On other servers the name of a count card may be shorter than the name of its service.
        run("ALTER IGNORE TABLE store.kt_member_card MODIFY card_name varchar(2)");
        sale_page::open();
    }
    void cleanupTestCase() { till_.reset(); }
    // Runs before each test and each data row, and is also called by stores_a_resumed_sale_once
    // for each of its passes, because every pass uses up the coupon and part of the balance.
    void init() {
        // One point for each 10 paid, rounded to the nearest: 100.00 gives 10, 95.50 gives 10,
        // 85.00 gives 9 and 213.00 gives 21. With 0 no points are given.
        li_many_cost = 10;
        run("UPDATE store.kt_member SET total_pay = 0, use_money = 0, stay_money = 500, all_score = 0, stay_score = 0 "
            "WHERE id = 5");
        // The cart takes two bottles from a stock of 1, so a stored sale leaves -1; lack of stock
        // doesn't stop it.
        run("UPDATE store2.kt_product_stock SET stock = 1 WHERE store_id = 1 AND product_id = 67");
        // Removes used and extra coupons first, so that each test starts with exactly one: 15 off
        // from a sum of 100 on.
        run("DELETE FROM store.kt_member_coupon WHERE member_id = 5");
        run("INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "VALUES (1, 5, 100, 15, '2020-01-01')");
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void stores_a_sale_data() {
        QTest::addColumn<int>("customer");
        // The plus before the pay_by values below turns them into int, the type this column must
        // have.
        QTest::addColumn<int>("method");
        QTest::addColumn<QString>("extras");  // coupon, discount, commission, no points
        QTest::addColumn<QString>("order");
        QTest::addColumn<QString>("member");
        QTest::addColumn<QString>("booked");
        const QString untouched = "0.00 0.00 500.00 0 0";
        // A walk-in sale counts its points in the order but books none: the two blanks before "0 0
        // -1" stand for no points in the ledger and no count card. The member's account stays as
        // init left it.
        QTest::newRow("walk-in, cash") << walk_in << +pay_by::cash << ""
                                       << "2 100.00 0.00 0.00 0.00 100.00 10" << untouched << "  0 0 -1";
        QTest::newRow("walk-in, WeChat") << walk_in << +pay_by::wechat << "discount commission"
                                         << "4 100.00 4.50 0.00 0.00 95.50 10" << untouched << "  0 1 -1";
        // What the balance pays goes into use_balance and leaves pay_money at 0.00. The account
        // shows 100.00 both as paid in total and as used, and 400.00 of the 500.00 remain.
        QTest::newRow("member, balance") << regular << +pay_by::balance << "commission"
                                         << "8 100.00 0.00 0.00 100.00 0.00 10"
                                         << "100.00 100.00 400.00 10 10"
                                         << "5:10 5:1:1 0 1 -1";
        // 100.00 less the coupon of 15.00 leaves 85.00 to pay, and 8.5 points are rounded up to 9.
        QTest::newRow("member, balance, coupon") << regular << +pay_by::balance << "coupon"
                                                 << "8 100.00 0.00 15.00 85.00 0.00 9"
                                                 << "85.00 85.00 415.00 9 9"
                                                 << "5:9 5:1:1 1 0 -1";
        // Cash raises the member's total_pay by 85.00 but touches neither use_money nor the
        // balance.
        QTest::newRow("member, cash, coupon") << regular << +pay_by::cash << "coupon commission"
                                              << "2 100.00 0.00 15.00 0.00 85.00 9"
                                              << "85.00 0.00 500.00 9 9"
                                              << "5:9 5:1:1 1 1 -1";
        QTest::newRow("member, Alipay") << regular << +pay_by::alipay << "discount"
                                        << "5 100.00 4.50 0.00 0.00 95.50 10"
                                        << "95.50 0.00 500.00 10 10"
                                        << "5:10 5:1:1 0 0 -1";
        // Without points there is no row in the ledger, so the booked text begins with a blank.
        // The count card is given all the same.
        QTest::newRow("member, card") << regular << +pay_by::bank_card << "no points"
                                      << "6 100.00 0.00 0.00 0.00 100.00 0"
                                      << "100.00 0.00 500.00 0 0"
                                      << " 5:1:1 0 0 -1";
        QTest::newRow("member, other") << regular << +pay_by::other << ""
                                       << "7 100.00 0.00 0.00 0.00 100.00 10"
                                       << "100.00 0.00 500.00 10 10"
                                       << "5:10 5:1:1 0 0 -1";
    }
    void stores_a_sale() {
        QFETCH(int, customer);
        QFETCH(int, method);
        QFETCH(QString, extras);
        fill_desk(customer);
        if (extras.contains("discount"))
            page().sle_youhui.set_text("4.5");
        if (extras.contains("commission"))
            add_commission();
        if (extras.contains("no points"))
            li_many_cost = 0;
        const auto before = read(orders).toInt();
        at_checkout([&] {
            auto& w = checkout();
            user::click(w.button(method));
            if (extras.contains("coupon"))
                choose_first_coupon();
            pay();
            // The sale is already stored here. The count of orders and the single message below
            // show that this second click stores nothing more.
            w.cb_1.clicked();  // a double click
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        // Neither count can be negative, so a sum of 0 means that both the cart and the
        // commissions are empty.
        QCOMPARE(page().dw_syjz_1.row_count() + page().dw_sy_tc.row_count(), 0);
        QCOMPARE(read(orders).toInt(), before + 1);
        const auto id = last_order();
        QTEST(read(order, {id}), "order");
        QTEST(read(account), "member");
        QTEST(read(bookings, {id}), "booked");
        // The order is named after its first product, with a suffix because there are several
        // lines. The space at the end belongs to the empty remark.
        QCOMPARE(
            read("SELECT member_id, order_status, order_name, remark FROM store2.kt_order_product WHERE id = ?", {id}),
            QString::number(customer) + " 1 洗发水等多个商品 ");
    }

    /// A sale with all that it can have, compared with rows worked out by hand.
    void fills_every_column() {
        books books;
        // At 80 each, three pieces sell for 240.00 and cost 3 x 42 = 126.00, which leaves the
        // 114.00 expected in the order.
        books.run("UPDATE store2.kt_product SET buy_price = 42, member_price = 80, images_id = 7 WHERE id IN (1, 67)");
        books.run("UPDATE store.kt_member SET sex = 2 WHERE id = 5");
        const auto phone = books.read("SELECT phone FROM store.kt_member WHERE id = 5");
        sale_page::serve(phone);
        // The shampoo is entered twice with the haircut in between, and must still become one line
        // of two pieces.
        for (const char* code : {"2100000024797", "M001", "2100000024797"}) sale_page::enter_code(code);
        sale_page::type_into(page().sle_zk, "95");
        sale_page::commission(1, "周子豪");
        sale_page::at_checkout([] {
            sale_page::type_into(checkout().sle_remark, "靠窗");
            choose_first_coupon();
            pay();
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});

        const auto rows = [&](const char* table, const char* key) { return books.rows(table, key, last_order()); };
        const auto coupon = books.read("SELECT MAX(id) FROM store.kt_member_coupon WHERE member_id = 5");
        // The haircut's count card is expected to last 365 days from today, and the same date
        // stands in its line of the order.
        const auto expires = host::today().addDays(365).toString("yyyy-MM-dd");
        // 240.00, 5 percent off, 15.00 for the coupon.
        QCOMPARE(rows("store2.kt_order_product", "id"),
                 "key 1 1 17 5 2 number 99 氨基酸洗发水等多个商品 1  " + coupon +
                     " 15.00 0 240.00 240.00 12.00 0.00 0.00 114.00 80.00 160.00 126.00 213.00 3 1 8 2 靠窗 2 21 2 "
                     "null now now");
        // The ids of the lines differ from run to run, so the number before each product name is
        // replaced by a bar. The 76.00 and 38.00 are sales less cost before any discount: 160 - 84
        // and 80 - 42.
        QCOMPARE(
            rows("store2.kt_order_product_info", "order_id").replace(QRegularExpression{"(^| )\\d+ (?=氨|洗)"}, "|"),
            "|氨基酸洗发水 2 80.00 160.00 1 1 0 key 67 7 42.00 /uploads/images/ 0 0 76.00 2099-12-29 1 2 now"
            "|洗剪吹 1 80.00 80.00 1 1 0 key 1 7 42.00 /uploads/images/ 0 0 38.00 " +
                expires + " 2 2 now");
        // section drops the card's own id, which isn't known beforehand. The name is cut to the
        // two characters that initTestCase left in the column.
        QCOMPARE(rows("store.kt_member_card", "order_id").section(' ', 1),
                 "1 1 5 1 key 7 1 1 0 洗剪 80.00 1 " + expires + " now now");
        QCOMPARE(rows("store2.kt_member_score_record", "order_id").section(' ', 1),
                 "1 1 0 5 key 0 21 消费送积分 1 1 now");
        // The commission is 5 percent of the line's 160.00, so 8.00. Neither the discount nor the
        // coupon lowers it.
        QCOMPARE(rows("store2.kt_order_product_percent", "order_id").section(' ', 1),
                 "氨基酸洗发水 3 160.00 1 1 17 key 67 5 1 2 5 8.00 2 1 now now");
        // 500.00 less the 213.00 paid leaves 287.00.
        QCOMPARE(books.read(account), "213.00 213.00 287.00 21 21");
        // Both times must be the same to the second, so the account has to take the order's time
        // and not read the clock again.
        QCOMPARE(books.read("SELECT last_consume FROM store.kt_member WHERE id = 5"),
                 books.read("SELECT createtime FROM store2.kt_order_product WHERE id = " + last_order()));
    }

    /// The connection breaks at each request, before or after the server has done it: nothing is left behind, and the
    /// next confirm stores the sale once.
    void stores_a_resumed_sale_once_data() {
        QTest::addColumn<cut_proxy::moment>("moment");
        QTest::newRow("unsent") << cut_proxy::before;
        QTest::newRow("unanswered") << cut_proxy::after;
    }
    void stores_a_resumed_sale_once() {
        QFETCH(cut_proxy::moment, moment);
        // Counts only paid orders. The suspended one is in the same table but has another status,
        // so it mustn't show up before the payment.
        const QString paid =
            "SELECT COUNT(*), SUM(pay_money + use_balance) FROM store2.kt_order_product WHERE order_status = 1";
        QStringList messages;
        std::size_t cut = 1;
        // sent comes from the pass before. If that pass sent 4 requests with the cut at 4, the cut
        // at 5 follows. Once a pass sends 10 with the cut at 11, nothing was broken, and 12 <= 11
        // ends the loop. The number of requests thus needn't be known here.
        for (std::size_t sent = cut; cut <= sent + 1; ++cut) {
            init();
            fill_desk(regular);
            add_commission();
            // The order with a count card of 30 days has waited for 13 of them.
            const QDate today = QDate::currentDate();
            page().dw_syjz_1.set_items(
                2, {{u"createtime", start_of_day(today.addDays(-13))}, {u"expire_time", today.addDays(17)}});
            resume_last_order();
            page().dw_syjz_1.set_item(1, u"is_appoint", 1);
            const auto before = read(paid);
            at_checkout([&] {
                choose_first_coupon();
                const auto before_paying = till_->line.requests().size();
                till_->line.cut(static_cast<int>(cut), moment);
                pay();
                sent = till_->line.requests().size() - before_paying;
                // Keeps the first line of the message only, because what follows can differ from
                // one failure to the next.
                messages += messages_.take().join('|').section("\r\n", 0, 0);
                // The window is closed when the sale went through at the first try, and then there
                // is nothing to confirm again.
                if (!host::the<w_syqt_syjz>())
                    return;
                QCOMPARE(read(paid), before);
                QCOMPARE(read(account), "0.00 0.00 500.00 0 0");
                // The second confirm goes without a new password or coupon: both are still in the
                // window after the failure.
                user::press(Qt::Key_Return);
                QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
            });
            // Removes a cut that the sale never reached; it would otherwise break one of the reads
            // below.
            till_->line.cut(0, moment);
            // before holds the count and the sum as one text, such as "7 600.00". One order more
            // and 85 more, which is 100 less the coupon, must come out, even when the first commit
            // was done but not answered.
            const auto sum = host::number(before.section(' ', 1)) + 85;
            QCOMPARE(read(paid), QString::number(before.section(' ', 0, 0).toInt() + 1) + ' ' + sum.to_text());
            QCOMPARE(read(account), "85.00 85.00 415.00 9 9");
            QCOMPARE(read(bookings, {last_order()}), "5:9 5:1:1 1 1 -1");
            // The card gets its full 30 days from the day of payment, not the 17 that were left
            // when the order was resumed.
            QCOMPARE(read("SELECT expire_time FROM store.kt_member_card WHERE order_id = ?", {last_order()}),
                     today.addDays(30).toString(Qt::ISODate));
        }
        // Reading the member connects again without a message; each step has failed once, with its message.
        messages.removeDuplicates();
        // removeDuplicates keeps the first of equal messages in their order. As the cut moves on
        // by one request at a time, the codes 01 to 07 appear in the order in which the sale takes
        // its steps.
        QStringList steps{"收款成功 ...", "收款失败，未能读取该挂单 ..."};
        for (int step = 1; step <= 7; ++step) steps += QString{"收款失败，错误码 0%1 ..."}.arg(step);
        QCOMPARE(messages.join("\n"), steps.join("\n"));
    }

    /// The server refuses to write to one table after another.
    void undoes_all_after_a_refusal_data() {
        QTest::addColumn<QString>("table");
        QTest::addColumn<QString>("message");
        const QString failure = "收款失败，错误码 0%1 ...";
        int code = 0;
        // The order of this list matters: its position gives the error code, from 01 for the order
        // to 07 for the stock. The texts also go into the trigger as they are.
        for (const char* table :
             {"INSERT ON store2.kt_order_product", "INSERT ON store2.kt_order_product_info",
              "INSERT ON store.kt_member_card", "UPDATE ON store.kt_member", "INSERT ON store2.kt_member_score_record",
              "UPDATE ON store.kt_member_coupon", "UPDATE ON store2.kt_product_stock"})
            QTest::newRow(table) << table << failure.arg(++code);
        // Commissions have no code, because their failure doesn't stop the sale.
        QTest::newRow("commissions") << "INSERT ON store2.kt_order_product_percent"
                                     << "员工提成保存失败 ...";
    }
    void undoes_all_after_a_refusal() {
        QFETCH(QString, table);
        QFETCH(QString, message);
        fill_desk(regular);
        add_commission();
        // The trigger has to be in the database of its table: from "INSERT ON
        // store2.kt_order_product" this takes the third word and then its part before the dot,
        // "store2".
        const QString database = table.section(' ', 2).section('.', 0, 0);
        run("CREATE TRIGGER " + database + ".refusal BEFORE " + table + " FOR EACH ROW SIGNAL SQLSTATE '45000'");
        const auto before = read(orders);
        at_checkout([&] {
            choose_first_coupon();
            pay();
            // Dropped before the early return, so that it is gone in the commission case too and
            // can't break the sales that follow.
            run("DROP TRIGGER " + database + ".refusal");
            if (!host::the<w_syqt_syjz>())
                return;
            QCOMPARE(messages_.take(), QStringList{message});
            QCOMPARE(read(orders), before);
            QCOMPARE(read(account), "0.00 0.00 500.00 0 0");
            user::press(Qt::Key_Return);
        });
        // For commissions the window closes with the sale stored, after a message about the loss,
        // and none are booked as paid. In the other cases the whole sale is undone, and the second
        // Enter stores it complete.
        const bool lost = message.contains("提成");
        QCOMPARE(messages_.take(), lost ? QStringList({message, "收款成功 ..."}) : QStringList{"收款成功 ..."});
        QCOMPARE(read(account), "85.00 85.00 415.00 9 9");
        QCOMPARE(read(bookings, {last_order()}), QString{"5:9 5:1:1 1 %1 -1"}.arg(lost ? 0 : 1));
        QCOMPARE(read(orders).toInt(), before.toInt() + 1);
    }

    void costs_hardly_more_with_many_lines() {
        // Adds the given number of lines to the two of fill_desk, over 20 products and both types
        // in turn, each with a commission, and returns how often paying them went to the server.
        const auto round_trips = [&](int lines) {
            fill_desk(regular);
            for (int n = 0; n < lines; ++n) {
                add_line({.id = shampoo + n % 20, .product_name = "洗发水", .product_type = 1 + n % 2}, 1);
                page().dw_syjz_1.scroll_to_row(1);
                add_commission();
            }
            long long before = 0;
            at_checkout([&] {
                // Taken inside the window, so that opening it isn't counted, while what follows
                // its closing is.
                before = host::transaction::round_trips();
                pay();
            });
            return host::transaction::round_trips() - before;
        };
        const auto few = round_trips(1);
        // The 49 further lines may cost 3 round trips together, so lines have to be written in
        // groups. A query for each line would fail here.
        QVERIFY2(round_trips(50) <= few + 3, qPrintable(QString::number(few)));
        QCOMPARE(messages_.take(), (QStringList{"收款成功 ...", "收款成功 ..."}));
    }

    /// Also after a second click on the button of the payment.
    void leaves_the_keyboard_to_the_next_customer() {
        fill_desk(walk_in);
        QByteArray last_request;
        // Runs while the message is up. It moves the focus to the button, as a second click would,
        // and notes the last request sent until then.
        messages_.meanwhile = [&] {
            checkout().cb_sk.set_focus();
            last_request = till_->line.requests().back();
        };
        at_checkout(pay);
        // The function set above refers to last_request, a local variable, so it must be replaced
        // before this test ends.
        messages_.meanwhile = [] {};
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QVERIFY2(last_request.contains("COMMIT"), last_request);  // the page reads nothing more before the message
        QVERIFY(page().sle_member.has_focus());
    }

    /// A resumed order keeps its number; its customer is the one who pays.
    void pays_a_waiting_order() {
        // The order is suspended without a member, so points and count card can only come from the
        // member chosen after it was resumed.
        fill_desk(walk_in);
        add_commission();
        resume_last_order();
        const auto id = last_order();
        const QString header =
            "SELECT order_number, order_status, member_id, pay_id FROM store2.kt_order_product WHERE id = ?";
        const auto number = read(header, {id}).section(' ', 0, 0);
        QVERIFY(page().customer.take(regular));
        messages_.take();  // the question about prices that are not the listed ones
        at_checkout(pay);
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(last_order(), id);
        // Same number, now paid, with member 5 and the balance as method.
        QCOMPARE(read(header, {id}), number + " 1 5 8");
        QCOMPARE(read(bookings, {id}), "5:10 5:1:1 0 1 -1");

        // Another till is paid for the order after this one has resumed it.
        run("UPDATE store2.kt_order_product SET order_status = 2 WHERE id = ?", {id});
        QVERIFY(page().resume({host::number(id), number}));
        run("UPDATE store2.kt_order_product SET order_status = 1 WHERE id = ?", {id});
        at_checkout(pay);
        QCOMPARE(messages_.take(), QStringList{"收款失败，该挂单已在别处结账或删除 ..."});
        // These are the figures of the first payment. The refused one has taken nothing from the
        // balance.
        QCOMPARE(read(account), "100.00 100.00 400.00 10 10");
    }

    void shows_what_the_method_needs() {
        fill_desk(regular);
        at_checkout([] {
            // Collects the texts a cashier can see. Change and password count only while both the
            // label and its box are visible, so a box that stays behind after a change of method
            // alters the result.
            const auto shown = [] {
                auto& w = checkout();
                QStringList texts{w.em_yfj.text(), w.st_2.text(), w.em_fk.text()};
                if (w.em_zl.visible() && w.st_3.visible())
                    texts << w.st_3.text() << w.em_zl.text();
                if (w.sle_pass.visible() && w.st_4.visible() && w.st_pass.visible())
                    texts << w.st_4.text();
                return texts.join(' ') + w.st_yk.text();
            };
            auto& w = checkout();
            QCOMPARE(shown(), "100.00 会员卡扣款： 100.00 扣卡后余额： 400.00 会员密码：");
            QVERIFY(w.sle_pass.has_focus());
            user::press(Qt::Key_Tab);
            user::press(Qt::Key_Down);
            QCOMPARE(shown(), "100.00 现金支付： 100.00 找零金额： ");
            // The next arrow key goes on to the next method, and digits go into the amount.
            user::press(Qt::Key_Right);
            QVERIFY(!w.rb_xj.checked());
            user::press(Qt::Key_Left);
            QVERIFY(w.rb_xj.checked() && w.rb_xj.has_focus());
            user::type("120.5");
            QVERIFY(w.em_fk.has_focus());
            // 120.5 given for 100.00 makes 20.50 change. The amount stays as typed while the focus
            // is in it.
            QCOMPARE(shown(), "100.00 现金支付： 120.5 找零金额： 20.50");
            choose_first_coupon();
            // A new sum to pay replaces the amount typed before, so the 120.5 is gone and the
            // change is 0.00.
            QCOMPARE(shown(), "85.00 现金支付： 85.00 找零金额： 0.00");
            QVERIFY(w.em_fk.has_focus());
            QCOMPARE(w.st_yhq.text() + w.st_yhq_js.text(), "优惠券1张券抵扣15");
            const std::pair<host::radio_button*, const char*> others[] = {
                {&w.rb_wx, "微信收款"}, {&w.rb_zfb, "支付宝收款"}, {&w.rb_yhk, "银行卡收款"}, {&w.rb_qt, "其他收款"}};
            for (const auto& [method, label] : others) {
                user::click(*method);
                QCOMPARE(shown(), QString{"85.00 %1 85.00"}.arg(label));
                // Without cash the amount is fixed to the sum. Enter leads to the button, and the
                // digit typed there must not get into the amount.
                user::press(Qt::Key_Return);
                QVERIFY(w.cb_sk.has_focus());
                user::type("7");
                QCOMPARE(w.em_fk.text(), "85.00");
            }
        });
    }

    void takes_a_coupon_that_fits() {
        // The condition is one cent above the cart's 100.00, the closest sum that must still be
        // refused.
        run("UPDATE store.kt_member_coupon SET coupon_condition = 100.01, coupon_money = 150 WHERE member_id = 5");
        fill_desk(regular);
        at_checkout([&] {
            choose_first_coupon();
            QCOMPARE(messages_.take(), QStringList{"您选择的优惠券不符合使用条件 ..."});
            QVERIFY(checkout().dw_yhq.visible() && checkout().dw_yhq.has_focus());
            // This point lies above the rows and closes the list without choosing a coupon.
            user::click(checkout().dw_yhq, 1200, 50);
            QVERIFY(!checkout().dw_yhq.visible());
            user::click(checkout().st_yhq);
            user::press(Qt::Key_Escape);
            // Escape closes just the list. The checkout stays open and the focus returns to the
            // password.
            QVERIFY(!checkout().dw_yhq.visible() && checkout().sle_pass.has_focus());
            user::click(checkout().st_yhq);
            user::click(checkout().rb_xj);
            QVERIFY2(!checkout().dw_yhq.visible(), "it covers the cash");
            QCOMPARE(checkout().em_yfj.text(), "100.00");
        });
        // A sum equal to the condition is enough: 100.00 meets 100.
        run("UPDATE store.kt_member_coupon SET coupon_condition = 100 WHERE member_id = 5");
        at_checkout([&] {
            choose_first_coupon();
            // The coupon is worth 150, more than the cart, and the sum stops at 0.00 and doesn't
            // become -50.00.
            QCOMPARE(checkout().em_yfj.text(), "0.00");
            // The coupon is used at another till.
            run("UPDATE store.kt_member_coupon SET coupon_status = 2 WHERE member_id = 5");
            pay();
            QCOMPARE(messages_.take(), QStringList{"收款失败，该优惠券已在别处使用，请取消后重新结账 ..."});
        });
    }

    /// The second coupon replaces the first, so its condition is compared with the whole sum.
    void takes_a_better_coupon() {
        run("INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money) "
            "VALUES (1, 5, 100, 60)");
        fill_desk(regular);
        at_checkout([&] {
            choose_first_coupon();
            QCOMPARE(checkout().em_yfj.text(), "85.00");
            user::click(checkout().st_yhq);
            // The lower position hits the second coupon. 100 - 60 gives 40.00; compared with the
            // 85.00 left by the first coupon, its condition of 100 would not be met.
            user::double_click(checkout().dw_yhq, 300, 250);
            QCOMPARE(checkout().em_yfj.text(), "40.00");
        });
    }

    /// Coupons that could not be read must not count as no coupons.
    void does_not_forget_coupons() {
        const auto open_without = [&](const std::function<void()>& work) {
            // The first request of the opening checkout fails, and the line stays down until the
            // work calls set_reachable.
            till_->line.cut(1, cut_proxy::before, true);
            at_checkout([&] {
                QCOMPARE(checkout().st_yhq_js.text() + checkout().st_yhq.text(), "优惠券未知点此重读");
                work();
            });
        };
        fill_desk(regular);
        open_without([&] {
            user::click(checkout().st_yhq);
            QCOMPARE(messages_.take(), QStringList{"优惠券资料读取失败，请稍后重试 ..."});
            // With the line still down, paying asks first whether to go on without coupons.
            user::enter("888888");
            QCOMPARE(messages_.take(), QStringList{"优惠券资料读取失败，确定不用优惠券收款吗 !"});
            till_->line.set_reachable(true);
            // This Enter reads the coupons, finds one and stops to show it, so the sale isn't
            // stored before the cashier has seen the coupon.
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"该会员有优惠券，请选择优惠券，或直接再次确定收款 ..."});
            QCOMPARE(checkout().st_yhq_js.text() + checkout().st_yhq.text(), "优惠券1张");
            choose_first_coupon();
            QCOMPARE(checkout().em_yfj.text(), "85.00");
            user::press(Qt::Key_Return);
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(read(account), "85.00 85.00 415.00 9 9");
        fill_desk(regular);
        open_without([&] {
            till_->line.set_reachable(true);
            user::click(checkout().st_yhq);
            QVERIFY(!checkout().dw_yhq.visible() && checkout().st_yhq.text().isEmpty());  // the only coupon is used
        });
    }

    /// Enter in these boxes leads to the button, and doesn't press it yet.
    void takes_no_money_with_a_discount_or_remark() {
        fill_desk(regular);
        const auto before = read(orders);
        user::click(page().sle_zk);
        // 90 means 90 percent: the order below has 10.00 taken off and 90.00 paid, which gives 9
        // points.
        user::enter("90");
        QVERIFY(!host::the<w_syqt_syjz>() && page().cb_jz.has_focus());
        at_checkout([&] {
            user::click(checkout().button(pay_by::wechat));
            user::click(checkout().sle_remark);
            user::enter("vip");
            QVERIFY(checkout().cb_sk.has_focus());
            QCOMPARE(read(orders), before);
            user::press(Qt::Key_Return);
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(read(order, {last_order()}), "4 100.00 10.00 0.00 0.00 90.00 9");
    }

    /// One more product is scanned while the checkout is open.
    void stores_nothing_for_a_scan() {
        fill_desk(walk_in);
        const auto before = read(orders);
        at_checkout([&] {
            // The code lands in the cash box as an amount, and 2,100,000,024,797 less the 100.00
            // due is the change it asks about. The sale is not stored after the question.
            user::enter("2100000024797");
            QCOMPARE(messages_.take(), QStringList{"找零 2,100,000,024,697.00 元，确定吗？"});
            user::click(checkout().rb_wx);
            user::scan("2100000024797");
            QCOMPARE(messages_.take(), QStringList{"刚才扫描或输入的都没有录入 ..."});
            // Some number pads send Num Lock with each digit.
            for (const auto* digit : {"5", "0"}) {
                user::press_timed({}, 100, digit);
                user::press_timed(Qt::Key_NumLock, 2);
            }
            user::press_timed(Qt::Key_Return, 300);
            // Lets posted work run, so that the message has come up before it is taken.
            host::run_posted();
            QCOMPARE(messages_.take(), QStringList{"刚才扫描或输入的都没有录入 ..."});
        });
        QCOMPARE(read(orders), before);
    }

    void asks_for_cover_and_password() {
        fill_desk(regular);
        const auto before = read(orders);
        at_checkout([&] {
            // The password is wrong in its last digit only. After the refusal the box must be
            // empty and focused for the next try, and an empty password is refused as well.
            user::enter("888887");
            QCOMPARE(messages_.take(), QStringList{"会员密码错误，请重新录入"});
            QVERIFY(checkout().sle_pass.text().isEmpty() && checkout().sle_pass.has_focus());
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"会员密码错误，请重新录入"});
            // The balance was spent at another till since the member was shown.
            run("UPDATE store.kt_member SET stay_money = 99.99 WHERE id = 5");
            pay();
            QCOMPARE(messages_.take(), QStringList{"该会员余额不足，请选择其他支付方式 ..."});
            // No negative rest is shown: a balance that is too small gives the warning and 0.00.
            QCOMPARE(checkout().st_yk.text() + checkout().em_zl.text(), "卡内余额不足0.00");
        });
        fill_desk(regular);
        // The member is taken anew with 99.99, so the warning already shows when the window opens.
        at_checkout([&] {
            QCOMPARE(checkout().st_yk.text(), "卡内余额不足");
            pay();
            QCOMPARE(messages_.take(), QStringList{"该会员余额不足，请选择其他支付方式 ..."});
            QCOMPARE(read(orders), before);
            QCOMPARE(read(account), "0.00 0.00 99.99 0 0");
            // The member pays in at another till meanwhile.
            run("UPDATE store.kt_member SET stay_money = 100 WHERE id = 5");
            // A balance equal to the sum is enough, and it is read again at this confirm. The
            // password typed by pay is still in its box.
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        });
        QCOMPARE(read(account), "100.00 100.00 0.00 10 10");
    }

    /// Without an initial password in the settings, new members have an empty one.
    void takes_an_empty_password() {
        run("UPDATE store.kt_member SET password = ? WHERE id = 5", {password_digest("")});
        fill_desk(regular);
        at_checkout([&] {
            // pay types 888888, which is wrong for this member. The refusal empties the box, so
            // the Enter after it confirms with an empty password.
            pay();
            QCOMPARE(messages_.take(), QStringList{"会员密码错误，请重新录入"});
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        });
        QCOMPARE(read(account), "100.00 100.00 400.00 10 10");
        // init doesn't reset the password, so the tests after this one need it put back here.
        run("UPDATE store.kt_member SET password = ? WHERE id = 5", {password_digest("888888")});
    }

    void remembers_whether_to_print() {
        const QTemporaryDir printed;
        host::print_to_file(printed.path());
        fill_desk(walk_in);
        host::registry_set(preferences, "sk_print", "T");
        // This checkout is closed without a payment, and the next one must still find the box
        // checked. The method for the balance is disabled because a walk-in has none.
        at_checkout([] {
            QVERIFY(!checkout().cbx_print.checked() && !checkout().rb_ye.enabled());
            user::click(checkout().cbx_print);
        });
        at_checkout([] {
            QVERIFY(checkout().cbx_print.checked());
            pay();
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(QDir{printed.path()}.entryList(QDir::Files).size(), 1);
        // Nothing can be written to this path, so printing fails. The sale must be stored all the
        // same, with a message that says so before the usual one.
        host::print_to_file("/nowhere/at/all.pdf");
        fill_desk(walk_in);
        at_checkout([] { pay(); });
        host::print_to_file("");
        const auto messages = messages_.take();
        QVERIFY2(messages.size() == 2 && messages[0].startsWith("单据已保存，小票没有打印：") &&
                     messages[1] == "收款成功 ...",
                 qPrintable(messages.join('\n')));

        // After the sale is stored, a print server that hangs can't hold up the next one.
        print_server printers;
        // From here the print server stops answering, and the checkout may not wait for it longer
        // than the limit of ten seconds below.
        printers.fall_silent(4);
        fill_desk(walk_in);
        QElapsedTimer time;
        time.start();
        at_checkout([] { pay(); });
        QVERIFY2(time.elapsed() < 10'000, qPrintable(QString::number(time.elapsed())));
        QCOMPARE(messages_.take(),
                 (QStringList{"单据已保存，小票已交给打印机，但没有收到回答，不一定会打印。如果小票没有出来，"
                              "可到【单据管理】重新打印 ...",
                              "收款成功 ..."}));
        // The setting outlasts the window, so printing is switched off again for the sales that
        // follow.
        host::registry_set(preferences, "sk_print", "f");
    }

private:
    /// Suspends the sale on the desk and resumes it.
    void resume_last_order() {
        user::click(page().cb_gd);
        // Other messages may come before this one, so only the last is compared, and take drops
        // them all.
        QCOMPARE(messages_.take().last(), "挂单成功 ...");
        const auto id = last_order();
        // resume needs both the id and the number of the order. Suspending has just stored it, so
        // last_order finds it.
        QVERIFY(page().resume(
            {host::number(id), read("SELECT order_number FROM store2.kt_order_product WHERE id = ?", {id})}));
    }

    message_recorder messages_;
    std::optional<till> till_;
};

QTEST_MAIN(test_checkout)
#include "test_checkout.moc"
