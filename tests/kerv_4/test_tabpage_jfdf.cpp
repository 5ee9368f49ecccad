/*
 * Exchanges a member's points for products and checks the cart, the messages and the database
 * rows. Two products are on offer, P1 for 50 points and P2 for 40, and init() gives the member 140
 * points before each test. Points are checked at two moments: while the cart grows, against the
 * member as last read, and at the exchange, against the books. Stock and orders are not reset, so
 * they carry over from one test to the next.
 */
#include <QtTest>

#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

namespace {

const QString short_of_points = "会员积分不够兑换，请选择其他...";

tabpage_jfdf& page() {
    return desk::pages().tabpage_jfdf;
}

void serve(const QString& member) {
    user::enter(page().sle_jfdh_member, member);
}

void enter_code(const QString& code) {
    user::enter(page().sle_sp_jfdh_find, code);
}

// Name, count and points of each cart line, then the total from its own box, as in "木梳 1 40, 剪发 2
// 100 = 140". An empty cart gives " = 0".
QString cart() {
    const auto& lines = page().dw_jfdh_01;
    QStringList rows;
    for (long row = 1; row <= lines.row_count(); ++row)
        rows += lines.item_text(row, u"product_name") + ' ' + lines.item_text(row, u"product_number") + ' ' +
                lines.item_text(row, u"product_score_all");
    return rows.join(", ") + " = " + page().em_jfdh_jine.text();
}

}  // namespace

class test_tabpage_jfdf : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        // Has to run before the insert: it takes the products already there out of the exchange,
        // which would otherwise change the expected row count.
        books_->run("UPDATE store2.kt_product SET is_convert = 2 WHERE company_id = 1");
        // The page lists two of these five, 901 and 902. 903 costs no points, 904 is deleted and
        // 905 belongs to another company.
        books_->run(
            "INSERT INTO store2.kt_product (id, company_id, store_id, sort_id, product_name, bar_code, product_type, "
            "buy_price, member_price, retail_price, expire_day, is_convert, convert_point, is_stock, sort, deletetime) "
            "VALUES (901, 1, 1, 1, '剪发', 'P1', 2, 10, 30, 40, 30, 1, 50, 2, 9, NULL), "
            "(902, 1, 2, 5, '木梳', 'P2', 1, 8, 20, 25, 30, 1, 40, 1, 8, NULL), "
            "(903, 1, 1, 5, '免费', 'P3', 1, 8, 20, 25, 0, 1, 0, 1, 7, NULL), "
            "(904, 1, 1, 5, '停售', 'P4', 1, 8, 20, 25, 0, 1, 30, 1, 7, '1'), "
            "(905, 2, 3, 5, '别家', 'P5', 1, 8, 20, 25, 0, 1, 30, 1, 7, NULL)");
        books_->run(
            "INSERT INTO store2.kt_product_stock (company_id, store_id, product_id, stock) VALUES (1, 1, 902, 1)");
        desk::open();
        desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
    }
    void cleanupTestCase() { till_.reset(); }
    void init() {
        // An exchange really spends the points, so they are set again each time: 150 earned less
        // 10 used leaves 140.
        books_->run(
            "UPDATE store.kt_member SET sex = 2, all_score = 150, use_score = 10, stay_score = 140 WHERE id = 5");
        user::click(page().cb_all_jfdh_cp);
        user::click(host::the<w_index_syqt>()->st_new);
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void exchanges_points() {
        QCOMPARE(page().dw_jfdh_02.row_count(), 2);
        user::double_click(page().dw_jfdh_02, 200, 104 + 104 + 50);
        QCOMPARE(messages_.take(), QStringList{"请选择会员信息后再消费 ..."});
        serve("18628692784");
        // The double click adds one 剪发 for 50, P2 twice makes 130, and another P1 would make 180
        // of 140 points. The refused line goes as a whole, not just its last piece, so 2 x 40 = 80
        // is left.
        user::double_click(page().dw_jfdh_02, 200, 104 + 104 + 50);
        enter_code("P2");
        enter_code("P2");
        enter_code("P1");
        QCOMPARE(messages_.take(), QStringList{short_of_points});
        QCOMPARE(cart(), "木梳 2 80 = 80");
        desk::click_row(page().dw_jfdh_01, 1, "p_del");
        QCOMPARE(cart(), " = 0");
        // 40 + 2 x 50 = 140 spends the last point, which is still allowed.
        for (const char* code : {"P2", "P1", "P1"}) enter_code(code);
        QCOMPARE(cart(), "木梳 1 40, 剪发 2 100 = 140");
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{"兑换成功 ..."});
        QVERIFY(!page().unsaved() && page().dw_jfdh_hyxx.row_count() == 0 && page().sle_jfdh_member.enabled());

        const auto order = books_->read("SELECT MAX(id) FROM store2.kt_order_product");
        const auto rows = [&](const char* table, const char* key) { return books_->rows(table, key, order); };
        const auto until = QDate::currentDate().addDays(30).toString("yyyy-MM-dd");
        // Money is counted at the member price, 20 + 2 x 30 = 80.00. The cost is 8 + 2 x 10 =
        // 28.00, which leaves 52.00; 60.00 and 20.00 are the parts of 剪发 and 木梳.
        QCOMPARE(
            rows("store2.kt_order_product", "id"),
            "key 1 1 17 5 2 number 99 兑换木梳等多个商品 1  0 0.00 140 0.00 80.00 80.00 0.00 0.00 52.00 60.00 20.00 "
            "28.00 0.00 3 1 9 1  2 0 2 null now now");
        // The pattern drops the id and section() cuts at the first " now", so just the first line,
        // 木梳, is compared. Its 12.00 is 20 - 8.
        QCOMPARE(
            rows("store2.kt_order_product_info", "order_id").remove(QRegularExpression{"^\\d+ "}).section(" now", 0, 0),
            "木梳 1 20.00 20.00 1 1 0 key 902 0 8.00 /uploads/images/ 40 40 12.00 2099-12-29 1 2");
        QCOMPARE(rows("store2.kt_member_score_record", "order_id").section(' ', 1),
                 "1 1 0 5 key 0 140 兑换木梳等多个商品 2 0 now");
        // 剪发, with product_type 2, gives the member a card that ends after its expire_day of 30;
        // 木梳 gives none.
        QCOMPARE(rows("store.kt_member_card", "order_id").section(' ', 1),
                 "1 1 5 901 key 0 2 2 0 剪发 30.00 1 " + until + " now now");
        QCOMPARE(books_->read("SELECT all_score, use_score, stay_score FROM store.kt_member WHERE id = 5"),
                 "150 150 0");
        QCOMPARE(books_->read("SELECT stock FROM store2.kt_product_stock WHERE product_id = 902"), "0");
    }

    /// Without a mouse or a scanner.
    void works_by_keyboard() {
        // No box is named because init() has left the focus in the member box. The "P" typed next
        // fits both codes, so the product is chosen with Down and Return.
        user::enter("18628692784");
        QVERIFY(page().sle_sp_jfdh_find.has_focus());
        user::enter("P");
        user::press(Qt::Key_Down);
        user::press(Qt::Key_Return);
        QCOMPARE(cart(), "木梳 1 40 = 40");
        for (int step = 0; step < 2; ++step) user::press(Qt::Key_Tab);
        QVERIFY(page().cb_jfdh_sk.has_focus());
        user::press(Qt::Key_Return);
        QCOMPARE(messages_.take(), QStringList{"兑换成功 ..."});
    }

    // Qt Test pairs this with the slot of the same name without "_data" and runs that once for
    // each row, with init() and cleanup() around it. The cart starts with one 剪发 and one 木梳, and
    // "typed" is the new count of 剪发.
    void keeps_to_the_points_of_the_member_data() {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("cart");
        QTest::addColumn<QString>("message");
        const char* wrong = "商品的数量或单价不正确，请修改后再操作 ...";
        QTest::newRow("all of them") << "2"
                                     << "剪发 2 100, 木梳 1 40 = 140"
                                     << "";
        // 3 x 50 + 40 = 190 is more than 140, so the 剪发 line goes and 木梳 alone is exchanged.
        QTest::newRow("one too many") << "3"
                                      << "木梳 1 40 = 40" << short_of_points;
        QTest::newRow("a code") << "2100000024797"
                                << "剪发 1 50, 木梳 1 40 = 90" << wrong;
        QTest::newRow("nothing") << "0"
                                 << "剪发 0 0, 木梳 1 40 = 40" << wrong;
        QTest::newRow("negative") << "-1"
                                  << "剪发 -1 -50, 木梳 1 40 = -10" << wrong;
    }
    void keeps_to_the_points_of_the_member() {
        QFETCH(QString, typed);
        QFETCH(QString, message);
        serve("18628692784");
        enter_code("P1");
        enter_code("P2");
        desk::click_row(page().dw_jfdh_01, 1, "product_number");
        user::paste(typed);
        QTEST(cart(), "cart");
        // This refusal comes while the count is typed and has to be taken before the exchange,
        // which then succeeds with what is left.
        if (message == short_of_points)
            QCOMPARE(messages_.take(), QStringList{message});
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(),
                 QStringList{message.isEmpty() || message == short_of_points ? "兑换成功 ..." : message});
    }

    /// The member has got points at another till since he was shown.
    void asks_for_the_points_before_it_refuses() {
        serve("18628692784");
        for (const char* code : {"P1", "P1"}) enter_code(code);
        // The page still shows 140. A third P1 costs 150, so it reads the member again, finds the
        // new points and keeps the line.
        books_->run("UPDATE store.kt_member SET stay_score = 150 WHERE id = 5");
        enter_code("P1");
        QCOMPARE(cart(), "剪发 3 150 = 150");
        QCOMPARE(page().dw_jfdh_hyxx.item_number(1, u"stay_score"), 150);
        // With the read failing, the page cannot tell whether 200 points are too many. It says so
        // and leaves the count at 4; the exchange itself then refuses.
        till_->line.cut(1, cut_proxy::before, true);
        desk::click_row(page().dw_jfdh_01, 1, "product_number");
        user::paste("4");
        till_->line.set_reachable(true);
        QCOMPARE(messages_.take(), QStringList{"会员资料读取失败，请稍后重试 ..."});
        QCOMPARE(cart(), "剪发 4 200 = 200");
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{short_of_points});
    }

    /// The points were spent at another till meanwhile.
    void spends_no_point_twice() {
        serve("18628692784");
        enter_code("P1");
        books_->run("UPDATE store.kt_member SET stay_score = 49, use_score = 101 WHERE id = 5");
        // Called to drop the update above, so that the next call can show that the refused
        // exchange wrote nothing. The 49 points are one short of the 50 in the cart.
        books_->changes();
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{short_of_points});
        QCOMPARE(books_->changes(), QStringList{});
        QVERIFY(page().cb_jfdh_sk.has_focus());
        QCOMPARE(page().dw_jfdh_hyxx.item_number(1, u"stay_score"), 49);
    }

    /// The member was deleted at another till: his cart stays, for the next customer.
    void spends_points_of_whom_it_serves() {
        serve("18628692784");
        enter_code("P1");
        books_->run("UPDATE store.kt_member SET delete_time = '1' WHERE id = 5");
        desk::click_row(page().dw_jfdh_01, 1, "product_number");
        user::paste("3");  // costs more points than the member had
        QVERIFY(page().sle_jfdh_member.has_focus());
        desk::click_row(page().dw_jfdh_01, 1, "product_number");
        user::paste("2");
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(), (QStringList{"该会员已在别处删除，请重新选择 ...", "请选择会员信息后再消费 ..."}));
        books_->run("UPDATE store.kt_member SET delete_time = NULL WHERE id = 5");
        user::type("18628692784");
        user::click(page().cb_jfdh_member_find);
        user::click(page().cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{"兑换成功 ..."});
        // 140 - 2 x 50 = 40: the cart that was kept is charged once the member is served again.
        QCOMPARE(books_->read("SELECT stay_score FROM store.kt_member WHERE id = 5"), "40");
    }

private:
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_tabpage_jfdf)
#include "test_tabpage_jfdf.moc"
