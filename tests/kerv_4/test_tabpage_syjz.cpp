/*
 * Drives the sales page with simulated clicks, keys and scans against a real database, then
 * compares the cart, the messages and the customer state with exact texts. Goods and members are
 * stored once and the page is opened once. init() clears the page before each test or data row,
 * and cleanup() fails a test that leaves a message untaken. Rows in the database outlive the test
 * that wrote them, so later tests build on earlier ones, and a test that deletes a shared member
 * has to bring it back.
 */
#include <QMessageBox>
#include <QtTest>

#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using sale_page::click_line, sale_page::page, sale_page::use_scanner;

namespace {

const QString no_customer = "请选择【会员】消费还是【散客】消费 ...", no_goods = "无该产品信息，请添加后再开单操作 ...";

/// Lines of the cart and what is due: "name×quantity=money …; due".
QString cart() {
    // An empty cart gives "; 0.00". Two lines are joined by a space, as in "甲号×1=30.00 乙号×1=12.50;
    // 42.50". Rows are counted from 1.
    QStringList lines;
    const auto& rows = page().dw_syjz_1;
    for (long row = 1; row <= rows.row_count(); ++row)
        lines += rows.item_text(row, u"product_name") + "×" + rows.item_text(row, u"product_number") + "=" +
                 rows.item_text(row, u"product_money");
    return lines.join(' ') + "; " + page().em_jine.text();
}
// The amount off, then the percentage to pay: "7.50|80" for 37.50 reduced to 30.00, and "|" when
// there is no discount.
QString discount() {
    return page().sle_youhui.text() + '|' + page().sle_zk.text();
}

/// The first clicks on the page: a walk-in customer, and scan mode.
void serve_walk_in() {
    user::click(page().cbx_sk);
    use_scanner(true);
}
// Doesn't press Enter, unlike user::enter(), so a test sees what the typing alone brings about.
void fill(host::edit& box, const QString& text) {
    user::click(box);
    user::type(text);
}

}  // namespace

class test_tabpage_syjz : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // The till comes first, as the statements below already need its database.
        till_.emplace();
        // 20,000 goods, and some whose codes are easily confused.
        const QString add =
            "INSERT INTO store2.kt_product (company_id, sort_id, product_name, bar_code, product_type, expire_day, "
            "buy_price, member_price, retail_price) ";
        // seq_1_to_20000 is a virtual table of MariaDB's Sequence engine. Number 7 becomes 货品7
        // with the code 6900000000007, always 13 digits. Members pay 9 for it, walk-in customers
        // 10.
        QVERIFY(sqlca.execute(add +
                              "SELECT 1, 5, CONCAT('货品', seq), CONCAT('69', LPAD(seq, 11, '0')), 1, 0, 5, 9, 10 "
                              "FROM seq_1_to_20000"));
        // Two codes differ just by zeros in front, one mixes upper and lower case, one is a lone
        // zero and one is empty. The quote, percent sign, underscore and tilde would upset a
        // search that put them into a pattern or an expression as they are.
        QVERIFY(sqlca.execute(
            add +
            "VALUES (1, 5, '甲号', '123', 1, 30, 18, 25, 30), (1, 5, '乙号', '00123', 1, 0, 8, 12, 12.5), "
            "(1, 5, '丙号', 'Ab-1', 2, 30, 0, 0, 0), (1, 5, '丁号', '0', 1, 0, 1, 1, 1), "
            "(1, 5, '戊号', '', 1, 0, 1, 1, 1), (1, 5, 'O''Neil 5%_~', 'X~', 1, 0, 1, 1, 1), "
            "(1, 5, '己号', '123456789012345678', 1, 0, 1, 1, 1)"));
        // K2 and K3 share a name within company 1. K4 has the same name in company 2, so a search
        // that forgot the company would find three.
        QVERIFY(
            sqlca.execute("INSERT INTO store.kt_member (company_id, username, phone, plate_number, card_number, "
                          "level_id) VALUES (1, 'O''Neil %_~', '19900000001del', '沪A-bC99', 'K1', 2), "
                          "(1, '同名', '19900000002', '', 'K2', 2), (1, '同名', '19900000003', '', 'K3', 2), "
                          "(2, '同名', '19900000004', '', 'K4', 2)"));
        // Without the commit the rows would be rolled back when a later test cuts the connection.
        QVERIFY(sqlca.commit());
        sale_page::open();
    }
    void cleanupTestCase() { till_.reset(); }
    void init() { page().clear(); }
    // Runs after each test and each data row, so an unexpected message is reported for the test
    // that caused it. The recorder has to exist at this point, even if the test removed it for a
    // while.
    void cleanup() { QCOMPARE(messages_->take(), QStringList{}); }

    void scans_data() {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("sold");  // empty = unknown
        QTest::addColumn<int>("round_trips");
        const auto row = [](const char* code, const char* sold, int round_trips) {
            QTest::newRow(code) << code << sold << round_trips;
        };
        // A code that is stored exactly like this costs one round trip. A second one is spent when
        // the exact code isn't found, and there zeros in front don't count.
        row("6900000019999", "货品19999×1=10.00; 10.00", 1);
        row("06900000019999", "货品19999×1=10.00; 10.00", 2);
        row("123", "甲号×1=30.00; 30.00", 1);
        row("00123", "乙号×1=12.50; 12.50", 1);
        // Matches neither 123 nor 00123 exactly. Without its zero it is 123, whereas 00123 above
        // has to find its own goods first.
        row("0123", "甲号×1=30.00; 30.00", 2);
        row("Ab-1", "丙号×1=0.00; 0.00", 1);
        row("aB-1", "丙号×1=0.00; 0.00", 1);
        row("000", "丁号×1=1.00; 1.00", 2);
        // The start of the code X~ isn't enough, and the percent sign in the next row mustn't act
        // as a wildcard.
        row("x", "", 2);
        row("%", "", 2);
        // This code and the one below differ in the last digit. As floating-point numbers both
        // would be rounded to 123456789012345680, and the wrong goods would be sold.
        row("123456789012345678", "己号×1=1.00; 1.00", 1);
        row("123456789012345679", "", 3);
    }
    void scans() {
        QFETCH(QString, code);
        QFETCH(QString, sold);
        serve_walk_in();
        // Taken after the customer was chosen, so that just the round trips of the scan are
        // counted.
        const auto before = host::transaction::round_trips();
        user::enter(code);
        QTEST(static_cast<int>(host::transaction::round_trips() - before), "round_trips");
        QCOMPARE(cart(), sold.isEmpty() ? "; 0.00" : sold);
        QCOMPARE(messages_->take(), sold.isEmpty() ? QStringList{no_goods} : QStringList{});
        // The box has to be empty and focused again after an unknown code, too, or the next scan
        // would be appended to it or lost.
        QVERIFY(page().sle_sp_find.text().isEmpty() && page().sle_sp_find.has_focus());
        // Both ways to choose a customer are locked as soon as the cart holds a line, and stay
        // open after an unknown code.
        for (const host::control* way : std::initializer_list<host::control*>{&page().cbx_sk, &page().sle_member})
            QCOMPARE(way->enabled(), sold.isEmpty());
    }

    // Goods that are scanned again raise the quantity of their line instead of adding one, even
    // with another spelling of the code: 0123 is the second 甲号.
    void scans_one_after_the_other() {
        serve_walk_in();
        for (const char* code : {"6900000000007", "123", "6900000000007", "Ab-1", "0123"}) user::enter(code);
        QCOMPARE(cart(), "货品7×2=20.00 甲号×2=60.00 丙号×1=0.00; 80.00");
        const auto& lines = page().dw_syjz_1;
        // Two pieces, each sold for 30 and bought for 18: (30 - 18) × 2 = 24.
        QCOMPARE(lines.item_number(2, u"profit_money"), 24);
        // Both goods have an expire_day of 30, but 甲号 has product_type 1 and gets the fixed date.
        // The days count for 丙号, whose product_type is 2.
        QCOMPARE(lines.item_text(2, u"expire_time"), "2099-12-29");
        QCOMPARE(lines.item_text(3, u"expire_time"), QDate::currentDate().addDays(30).toString(Qt::ISODate));

        // Codes that are scanned while the message is open add nothing, and don't close it. The next message says so.
        messages_.reset();
        // The scan below waits in the event loop of its message, so what happens meanwhile has to
        // come from a timer that was started before.
        QTimer until_it_stands;
        until_it_stands.callOnTimeout([&] {
            // A QPointer turns null when the box is deleted, so the check after each scan doesn't
            // touch a dead object.
            const QPointer message = qobject_cast<QMessageBox*>(QApplication::activeWindow());
            if (!message)
                return;
            // qWait() below runs the event loop, in which a timer that is still active would start
            // this function again.
            until_it_stands.stop();
            for (const int wait : {0, 350}) {
                QTest::qWait(wait);
                user::scan("6900000000007");
                QVERIFY(message && message->isVisible());
            }
            // The recorder has to be back before Return closes the box, since the message that
            // follows is to be recorded and not shown.
            messages_.emplace();
            user::press_timed(Qt::Key_Return, 1000);
        });
        until_it_stands.start(1);
        user::scan("unknown");
        QCOMPARE(messages_->take(), QStringList{"刚才扫描或输入的都没有录入 ...\n要换会员，请先点【清空页面】"});
        user::scan("6900000000008");
        // 货品7 still stands at 2, although it was scanned twice over the open message. The first
        // code after the messages is sold again: 80 + 10 = 90.
        QCOMPARE(cart(), "货品7×2=20.00 甲号×2=60.00 丙号×1=0.00 货品8×1=10.00; 90.00");
    }

    // The focus is set once, before the first sale. The second sale repeats the same keys, so it
    // succeeds just if the page has put the focus back into the member box.
    void sells_by_keyboard_and_scanner_alone() {
        use_scanner(true);
        page().sle_member.set_focus();
        for (const int sale : {1, 2}) {
            user::press(Qt::Key_Tab);
            user::press(Qt::Key_Space);
            for (const char* code : {"123", "6900000000007"}) user::enter(code);
            // Three steps lead from the search box to the button that opens the payment.
            for (int step = 0; step < 3; ++step) user::press(Qt::Key_Tab);
            // Queued before the payment is opened, because the next key press doesn't return until
            // the payment is over. This Return confirms it.
            host::run_later([] { user::press(Qt::Key_Return); });
            user::press(Qt::Key_Return);
            QCOMPARE(messages_->take(), QStringList{"收款成功 ..."});
            long stored = 0;
            // 30 + 10 = 40. The order is named after the first line of its cart, and the count
            // grows by one with each sale, so neither is stored twice.
            QVERIFY(
                sqlca.select_into("SELECT COUNT(*) FROM store2.kt_order_product WHERE pay_money = 40 AND pay_id = 2 "
                                  "AND order_name = '甲号等多个商品'",
                                  {}, stored));
            QCOMPARE(stored, sale);
        }
    }

    /// After any work on the page the next scanned code is sold.
    void returns_to_the_scanner() {
        // Every scan of 00123 adds one 乙号, so the final quantity proves that none was lost: 1,
        // then 2 after the deletion, 5 typed, and 6, 7, 8 and 9 after the later steps. 9 × 12.50 =
        // 112.50.
        serve_walk_in();
        for (const char* code : {"123", "00123"}) user::enter(code);
        click_line(1, "p_del");
        user::enter("00123");
        click_line(1, "product_number");
        // "1,5" is refused with a message and the cell stays in use, so the 5 that follows is
        // still entered as the quantity.
        for (const char* number : {"1,5", "5"}) user::enter(number);
        user::enter("00123");
        QCOMPARE(messages_->take(), QStringList{"请输入整数 ..."});
        // With this answer the order isn't suspended and the cart stays as it is.
        messages_->answer({2});
        user::click(page().cb_gd);
        user::enter("00123");
        // Has to be queued first, because the click on cb_jz waits for the settlement window to
        // close.
        host::run_later([] { user::click(host::the<w_syqt_syjz>()->cb_close); });
        user::click(page().cb_jz);
        user::enter("00123");
        user::click(page().cb_all_cp);
        user::enter("00123");
        QCOMPARE(cart(), "乙号×9=112.50; 112.50");
        QCOMPARE(messages_->take(), QStringList{"确定挂单操作吗 !"});
    }

    /// Without "扫码模式" (scan mode), from one customer to the next.
    void leads_the_keyboard_to_where_codes_belong() {
        // init() cleared the page before the mode was changed, so it is cleared once more in the
        // new mode.
        use_scanner(false);
        page().clear();
        for (int customer = 0; customer < 2; ++customer) {
            user::scan("V000002");
            QCOMPARE(page().st_zt.text(), "会员模式");
            for (const char* code : {"6900000000007", "6900000000008", "6900000000007"}) user::scan(code);
            // The three scans gave 货品7×2 and 货品8×1. The 3 goes into the quantity, while the full
            // code after it is sold, which makes 货品8×2. The two scans from elsewhere bring it to
            // 4.
            click_line(1, "product_number");
            user::scan("3");
            user::scan("6900000000008");
            // A code that is scanned on a button or in the list goes to the search box, too.
            for (host::control* elsewhere : std::initializer_list<host::control*>{&page().cb_jz, &page().dw_spxx}) {
                elsewhere->set_focus();
                user::scan("6900000000008");
            }
            QCOMPARE(cart(), "货品7×3=27.00 货品8×4=36.00; 63.00");
            // The payment doesn't begin with a code in the quantity, even a short one.
            click_line(2, "product_number");
            user::scan("69012345");
            user::scan("6900000000007");
            QCOMPARE(page().dw_syjz_1.item_text(1, u"product_number"), "4");
            // The short code stands as the quantity of 货品8. The question stops the payment and
            // leads back to that cell, where the 6 replaces it: 4 × 9 + 6 × 9 = 90.
            user::click(page().cb_jz);
            QCOMPARE(messages_->take(), QStringList{"数量 69,012,345，确定吗？"});
            user::scan("6");
            QCOMPARE(cart(), "货品7×4=36.00 货品8×6=54.00; 90.00");
            // Begins the next customer. The second round scans the card at once, without a click
            // into the member box.
            host::the<w_index_syqt>()->st_new.clicked();
        }
    }

    void searches_find_scanned_codes() {
        use_scanner(false);
        // 123 is also a part of 00123 and of 123456789012345678, yet the exact code is sold
        // without a choice. The third code lacks one digit and is the one that isn't found.
        user::click(page().cbx_sk);
        // With a 0 in front, and one that is a part of other codes.
        for (const char* code : {"06900000000007", "123", "0690000000007", "00123"})
            user::enter(page().sle_sp_find, code);
        QCOMPARE(cart(), "货品7×1=10.00 甲号×1=30.00 乙号×1=12.50; 52.50");
        QCOMPARE(messages_->take(), QStringList{no_goods});
        // The end of a phone number may be a part of a code: only the second Enter sells.
        user::enter("8901234567");
        QVERIFY(cart().endsWith("52.50") && page().dw_spxx.has_focus());
        user::press(Qt::Key_Return);
        QVERIFY(cart().endsWith("己号×1=1.00; 53.50"));
    }

    void tells_cards_from_goods() {
        // The number is recognised in both modes, but the advice depends on the cart: an empty one
        // still lets the member box be used, one with goods has it locked.
        const auto seek = [&](const char* number, const char* then) {
            for (const bool scanner : {true, false}) {
                use_scanner(scanner);
                user::enter(page().sle_sp_find, number);
                QCOMPARE(messages_->take(), QStringList{QString{"这是会员的卡号或手机号，不是商品 ...\n"} + then});
            }
        };
        serve_walk_in();
        seek("K1", "请在会员搜索框里扫描或输入");
        sale_page::enter_code("123");
        // A phone number is recognised with spaces in it. It belongs to K2.
        seek("199 0000 0002", "要换会员，请先点【清空页面】");
    }

    void scans_on_after_an_outage() {
        serve_walk_in();
        // A connection that breaks once is restored unnoticed and the code is sold. With true as
        // the last argument it stays down until set_reachable(true), and the message appears.
        till_->line.cut(1, cut_proxy::before);
        user::enter("123");
        QCOMPARE(cart(), "甲号×1=30.00; 30.00");
        till_->line.cut(1, cut_proxy::before, true);
        user::enter("123");
        QCOMPARE(messages_->take(), QStringList{"商品信息读取失败，请稍后重试 ..."});
        till_->line.set_reachable(true);
        // No code is entered again: the one whose read failed is still in the box, so Return is
        // enough.
        user::press(Qt::Key_Return);
        QCOMPARE(cart(), "甲号×2=60.00; 60.00");

        // After a search, too, the failed read can be repeated.
        use_scanner(false);
        user::type_into(page().sle_sp_find, "乙号");
        // Cut after the typing, so that the read started by Return is the one that fails.
        till_->line.cut(1, cut_proxy::before, true);
        user::press(Qt::Key_Return);
        QCOMPARE(messages_->take(), QStringList{"商品信息读取失败，请稍后重试 ..."});
        till_->line.set_reachable(true);
        user::press(Qt::Key_Return);
        QCOMPARE(cart(), "甲号×2=60.00 乙号×1=12.50; 72.50");
        // Enter in the empty search box does nothing, in either mode.
        for (const bool scanner : {true, false}) {
            use_scanner(scanner);
            user::press(Qt::Key_Return);
        }
        QCOMPARE(messages_->take(), QStringList{});
    }

    /// A walk-in customer shows a member card that can't be read: then the sale has no customer.
    void forgets_the_walk_in_customer_when_a_member_cannot_be_read() {
        // Breaks the first read of the member in one round and the second in the other, since the
        // old customer has to be dropped in both cases.
        for (int read = 1; read <= 2; ++read) {
            serve_walk_in();
            till_->line.cut(read, cut_proxy::before, true);
            sale_page::serve("K1");
            till_->line.set_reachable(true);
            sale_page::enter_code("123");
            QCOMPARE(messages_->take(), (QStringList{"会员资料读取失败，请稍后重试 ...", no_customer}));
            QVERIFY(!page().cbx_sk.checked() && page().st_zt.text() == "...");
            page().clear();
            // The database has to answer again before the next round counts its reads.
            QVERIFY(sqlca.select("SELECT 1"));
        }
    }

    /// A member is deleted on another page or till while the cart holds something: the next customer pays other prices.
    void charges_whoever_takes_over_the_cart() {
        // One statement for both directions: a value deletes the member, NULL brings it back.
        const QString deletes = "UPDATE store.kt_member SET delete_time = ? WHERE card_number = 'K1'";
        sale_page::serve("K1");
        page().sle_sp_find.set_text("123");
        page().sle_sp_find.set_focus();
        user::press(Qt::Key_Return);
        user::press(Qt::Key_Return);
        QCOMPARE(cart(), "甲号×1=25.00; 25.00");
        QVERIFY(sqlca.execute(deletes, {"1"}) && sqlca.commit());
        // The page notices the deletion when it is shown again. The line stays in the cart, and
        // its price changes from 25 to 30 once a walk-in customer takes over.
        page().come_back();
        QCOMPARE(messages_->take(), QStringList{"该会员已在别处删除，请重新选择 ..."});
        user::click(page().cbx_sk);
        QCOMPARE(cart(), "甲号×1=30.00; 30.00");
        // Later tests look for K1, so it has to be restored.
        QVERIFY(sqlca.execute(deletes, {nullptr}) && sqlca.commit());
    }

    void needs_a_customer() {
        user::click(page().cbx_1);
        use_scanner(true);
        // Full-width digits, as an input method may produce them, are turned into plain ones. The
        // text stays in the box after the refusal, so a single Return sells it once a customer is
        // chosen.
        user::enter("１２３");
        QCOMPARE(page().sle_sp_find.text(), "123");
        user::double_click(page().dw_spxx, 300, 260);
        user::click(page().cb_jz);
        QCOMPARE(messages_->take(), (QStringList{no_customer, no_customer, no_customer}));
        QVERIFY(page().cbx_sk.enabled());
        QCOMPARE(cart(), "; 0.00");
        user::click(page().cbx_sk);
        user::press(Qt::Key_Return);
        QCOMPARE(cart(), "甲号×1=30.00; 30.00");
        page().clear();
        user::click(page().cbx_sk);
        user::click(page().cb_jz);
        QCOMPARE(messages_->take(), QStringList{"请选择消费商品/项目再结账..."});
    }

    void finds_goods_at_every_key() {
        auto& list = page().dw_spxx;
        use_scanner(false);
        user::click(page().cb_all_cp);
        const long all = list.row_count();
        user::click(page().sle_sp_find);
        // The box is emptied without keys, then typed into, and no Enter follows: the list has to
        // be filtered by the typing itself.
        const auto count = [&](const char* text) {
            page().sle_sp_find.set_text("");
            user::type(text);
            return list.row_count();
        };
        QCOMPARE(count("o'neil 5%_~"), 1);
        QCOMPARE(count("x~"), 1);
        // 货品1999 itself and 货品19990 to 货品19999.
        QCOMPARE(count("货品1999"), 11);
        QCOMPARE(count("no such"), 0);
        user::press(Qt::Key_Return);
        QCOMPARE(messages_->take(), QStringList{no_goods});
        user::type("甲号");  // replaces the text that was not found
        QCOMPARE(list.row_count(), 1);
        user::press(Qt::Key_Return);
        QCOMPARE(messages_->take(), QStringList{no_customer});
        host::the<w_index_syqt>()->st_new.clicked();
        QCOMPARE(list.row_count(), all);
        QCOMPARE(messages_->take(), QStringList{});
    }

    void takes_goods_from_the_list() {
        use_scanner(false);
        // From here on the member price of 25 applies instead of 30.
        page().customer.take(2);
        fill(page().sle_sp_find, "甲号");
        const auto double_click = [] { user::double_click(page().dw_spxx, 300, 260); };
        double_click();
        QCOMPARE(cart(), "甲号×1=25.00; 25.00");
        fill(page().sle_youhui, "10");
        QCOMPARE(cart(), "甲号×1=25.00; 15.00");
        // A discount was granted for the old cart, so more goods cancel it: 50.00 is due, not
        // 40.00.
        double_click();
        QCOMPARE(cart(), "甲号×2=50.00; 50.00");
        QCOMPARE(discount(), "|");
        user::double_click(page().dw_spxx, 300, 40);  // the header of a category
        QCOMPARE(cart(), "甲号×2=50.00; 50.00");
    }

    void edits_lines() {
        serve_walk_in();
        for (const char* code : {"123", "00123"}) user::enter(code);
        // 90 percent of 42.50 is 38.25. The new quantity below cancels the discount, which leaves
        // 30 + 37.50 = 67.50.
        fill(page().sle_zk, "90");
        QCOMPARE(cart(), "甲号×1=30.00 乙号×1=12.50; 38.25");
        click_line(2, "product_number");
        user::type("3");
        QCOMPARE(cart(), "甲号×1=30.00 乙号×3=37.50; 67.50");
        // (12.50 - 8) × 3 = 13.5, compared as an exact decimal.
        QCOMPARE(page().dw_syjz_1.item_number(2, u"profit_money"), host::decimal::scaled(135, 1));
        QCOMPARE(discount(), "|");

        click_line(1, "product_price");
        QStringList typed;
        // The total follows each key, even while the price is incomplete: "9." counts as 9, and
        // 9.9 + 37.50 = 47.40.
        for (const char* key : {"9", ".", "9"}) {
            user::type(key);
            typed += page().dw_syjz_1.edit_text() + " " + page().em_jine.text();
        }
        QCOMPARE(typed, (QStringList{"9 46.50", "9. 46.50", "9.9 47.40"}));
        // An emptied price counts as nothing in the total, and the money of the line stays empty
        // after the cell is left.
        for (int key = 0; key < 3; ++key) user::press(Qt::Key_Backspace);
        QCOMPARE(page().em_jine.text(), "37.50");
        user::click(page().sle_sp_find);
        QCOMPARE(cart(), "甲号×1= 乙号×3=37.50; 37.50");

        fill(page().sle_zk, "80");
        // The deleted line was worth nothing, so the sum stays at 37.50 and the 80 percent stay
        // valid. Deleting the last line removes the discount and unlocks the choice of customer.
        click_line(1, "p_del");
        QCOMPARE(cart(), "乙号×3=37.50; 30.00");
        QCOMPARE(discount(), "7.50|80");
        click_line(1, "p_del");
        QCOMPARE(cart() + discount(), "; 0.00|");
        QVERIFY(page().cbx_sk.enabled());

        // Goods are added with their quantity selected, whatever was typed before.
        for (const char* code : {"123", "00123"}) {
            user::click(page().sle_sp_find);
            user::enter(code);
            page().dw_syjz_1.set_focus();
            // The selected 1 is replaced, so the quantity is 2 and not 12 or 21.
            user::type("2");
            click_line(page().dw_syjz_1.row_count(), "product_price");
        }
        QCOMPARE(cart(), "甲号×2=60.00 乙号×2=25.00; 85.00");
    }

    // "found" is the mode and then the card of the member that was taken, or the number of matches
    // in the list when none was.
    void finds_members_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("found");
        // The stored phone has letters after the number, so a part of it has to be enough.
        QTest::newRow("phone of a deleted one") << "19900000001"
                                                << "会员模式 K1";
        QTest::newRow("literally") << "%_~"
                                   << "会员模式 K1";
        QTest::newRow("letters in either case") << "a-BC9"
                                                << "会员模式 K1";
        QTest::newRow("several") << "同名"
                                 << "... 2";
        // Without text nobody is listed, rather than everybody.
        QTest::newRow("no text") << ""
                                 << "... 0";
        // The quote is searched for as text and is a part of O'Neil.
        QTest::newRow("none") << "'"
                              << "会员模式 K1";
        QTest::newRow("other company") << "19900000004"
                                       << "... 0";
    }
    void finds_members() {
        QFETCH(QString, text);
        auto& pane = page().dw_hyxx;
        use_scanner(false);
        user::click(page().sle_member);
        page().sle_member.set_text("");
        user::enter(text);
        // A single match is taken at once and shown in the pane. Several are offered in a list,
        // and none shows neither.
        const bool picked = pane.row_count() == 1;
        QTEST(page().st_zt.text() + ' ' +
                  (picked ? pane.item_text(1, u"card_number") : QString::number(page().dw_member_find.row_count())),
              "found");
        QCOMPARE(page().sle_member.enabled(), !picked);
        QCOMPARE(page().dw_member_find.visible(), page().dw_member_find.row_count() > 1);
    }

    /// A second Enter takes the member with this card, or else with a phone that ends with the number.
    void the_first_one_found_is_whom_a_number_names() {
        // 761276 is inside the phone of E1, is the card of a deleted member and ends the phone of
        // E3: E3 is meant. 480480 is in a name, ends the phone of E4 and is a card: the card wins.
        QVERIFY(
            sqlca.execute("INSERT INTO store.kt_member (company_id, username, phone, card_number, delete_time) VALUES "
                          "(1, '甲480480', '13676127600', 'E1', NULL), (1, '乙', '', '761276', '1'), "
                          "(1, '丙', '13800761276', 'E3', NULL), (1, '丁', '13700480480', 'E4', NULL), "
                          "(1, '戊', '', '480480', NULL)") &&
            sqlca.commit());
        use_scanner(false);
        for (const auto& [text, card] : {std::pair{"761276", "E3"}, {"480480", "480480"}}) {
            // The current row of the last search must not count.
            user::enter(page().sle_member, "E");
            user::press(Qt::Key_Down);
            user::enter(page().sle_member, text);
            QVERIFY(page().dw_member_find.row_count() > 2);
            user::press(Qt::Key_Return);
            QCOMPARE(page().dw_hyxx.item_text(1, u"card_number"), card);
            page().clear();
        }
        // Without its spaces the whole number fits one member, who is taken without a second
        // Enter.
        user::enter(page().sle_member, "138 0076 1276");
        QCOMPARE(page().dw_hyxx.item_text(1, u"card_number"), "E3");
    }

    void lets_choose_whose_card_was_scanned() {
        // The cards keep this number for the rest of the run, so later tests have to find these
        // two members by name.
        QVERIFY(sqlca.execute("UPDATE store.kt_member SET card_number = 'TWICE1' WHERE card_number IN ('K2', 'K3')") &&
                sqlca.commit());
        user::scan("TWICE1");
        QVERIFY(page().dw_member_find.visible());
        QCOMPARE(page().dw_member_find.row_count(), 2);
        user::press(Qt::Key_Escape);
        QVERIFY(!page().dw_member_find.visible() && page().sle_member.has_focus());
    }

    void changes_the_customer_until_goods_are_taken() {
        // Searching for a member drops the walk-in customer, even though two matches leave the
        // choice open and the mode undecided.
        user::click(page().cbx_sk);
        fill(page().sle_member, "同名");
        user::press(Qt::Key_Return);
        QCOMPARE(page().st_zt.text(), "...");
        QVERIFY(page().dw_member_find.visible());
        user::click(page().sle_sp_find);
        user::enter("甲号");
        QCOMPARE(messages_->take(), QStringList{no_customer});
        QVERIFY(page().sle_member.has_focus());
        serve_walk_in();
        // The member's card is entered in the search for goods.
        fill(page().sle_sp_find, "K1");
        // No goods match the card number. Taking the member has to lift this filter, or the list
        // would stay empty for the sale.
        QCOMPARE(page().dw_spxx.row_count(), 0);
        user::click(page().sle_member);
        user::scan("K1");
        QCOMPARE(page().st_zt.text(), "会员模式");
        QVERIFY(page().dw_spxx.row_count() > 0);
        serve_walk_in();
        user::enter("123");
        // An open list of members would hide the cart, and a member chosen there would pay another price.
        QVERIFY(!page().dw_member_find.visible());
        QCOMPARE(cart(), "甲号×1=30.00; 30.00");
    }

private:
    // Optional so that a test can remove the recorder and let a real message appear. It exists
    // from the start, before the page is opened.
    std::optional<message_recorder> messages_{std::in_place};
    std::optional<till> till_;
};

QTEST_MAIN(test_tabpage_syjz)
#include "test_tabpage_syjz.moc"
