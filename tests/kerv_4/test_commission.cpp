/*
 * Checks how commission on the lines of a sale is worked out, entered and kept in step with the
 * cart. The rules go into the database before the page opens; the tests then fill a cart, work the
 * commission dialog with clicks and keys, and compare the rows that arrive in dw_sy_tc. One till
 * and one page serve the whole run: the page is cleared before each test, and a message that a
 * test has not taken itself fails it afterwards.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using sale_page::add_line, sale_page::page;

namespace {

// The inserted rules are all for role 4, so a lookup with role 1 finds none.
constexpr int hairdresser = 4, manager = 1;  // roles
// Goods, named after the kind of commission on them.
const goods percentage{.id = 7, .product_name = "商品7", .product_type = 1}, fixed_amount{.id = 8, .product_type = 1},
    as_his_role{.id = 9, .product_type = 1};

w_syqt_tc_sy& dialog() {
    return *host::the<w_syqt_tc_sy>();
}

/// Opens the dialog from a line of the cart, runs the steps in it, and closes it if they have not.
void open_for(int row, const std::function<void()>& steps) {
    // The steps are queued before the click, so that they run while the dialog it opens is there.
    // They are held by reference and must have run before this function returns.
    host::run_later([&] {
        steps();
        // Steps that end with cb_1 or Enter have closed the dialog already, and dialog() would
        // then dereference null.
        if (host::the<w_syqt_tc_sy>())
            user::click(dialog().cb_close);
    });
    sale_page::click_line(row, "p_ygtc");
}

void click_employee(const char* name) {
    auto& list = dialog().dw_1;
    const long row = list.find(QString{"username='%1'"}.arg(name), 1, list.row_count());
    // Aims at the middle of a row: rows are 104 high below a heading of the same height, so row 1
    // gives y 158 and row 3 gives 366. A name that is not found gives row 0 and y 54, which hits
    // the heading.
    user::click(list, 100, static_cast<int>(104 + 104 * row - 50));
}

/// The employee, the rate and the amount in the dialog.
QString shown() {
    QString texts = dialog().st_xm.text();
    // An empty box stays empty text instead of turning into a zero, so a missing rate can be told
    // from a rate of 0.
    for (const auto* box : {&dialog().em_tc_l, &dialog().em_tc_jine})
        texts += '|' + (box->text().isEmpty() ? "" : host::format(host::number(box->text()), box->mask()));
    return texts;
}

QString row_of(long row, std::initializer_list<const char16_t*> columns) {
    QStringList texts;
    for (const auto* column : columns) texts += page().dw_sy_tc.item_text(row, column);
    return texts.join('|');
}

}  // namespace

class test_commission : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        QVERIFY(sqlca.execute("DELETE FROM store.kt_product_role_percent"));
        // The second row repeats the key of the first with 90 percent and must lose to it. Type 3
        // in the third row is a kind that pays nothing. Product 0 holds the role's rule, used for
        // goods without one of their own, and the row of company 2 must be ignored.
        QVERIFY(sqlca.execute(
            "INSERT INTO store.kt_product_role_percent (company_id, product_id, role_id, product_type, type, "
            "appoint_percent, non_appoint_percent, appoint_money, non_appoint_money) VALUES "
            "(1, 7, 4, 1, 1, 20, 15, 0, 0), (1, 7, 4, 1, 1, 90, 90, 0, 0), (1, 7, 4, 2, 3, 50, 50, 50, 50), "
            "(1, 8, 4, 1, 2, 0, 0, 10, 5), (1, 0, 4, 1, 1, 4, 2.5, 0, 0), (2, 9, 4, 1, 1, 80, 80, 0, 0)"));
        QVERIFY(sqlca.commit());
        sale_page::open();
    }
    void cleanupTestCase() { till_.reset(); }
    void init() { page().clear(); }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void finds_rules_and_computes_data() {
        QTest::addColumn<int>("product");
        QTest::addColumn<int>("role");
        QTest::addColumn<int>("type");
        QTest::addColumn<int>("money");
        QTest::addColumn<QString>("plain");
        QTest::addColumn<QString>("appointed");
        // 15 percent of 120 is 18; for an appointed employee 20 percent gives 24.
        QTest::newRow("percentage") << 7 << hairdresser << 1 << 120 << "15 18"
                                    << "20 24";
        // The amount does not depend on the 90 that the line brings, and the rate is reported as
        // 0.
        QTest::newRow("fixed amount") << 8 << hairdresser << 1 << 90 << "0 5"
                                      << "0 10";
        // Product 9 has a rule only in company 2, so product 0 decides: 2.5 percent of 33 is
        // 0.825, rounded to 0.83.
        QTest::newRow("the role's rule") << 9 << hairdresser << 1 << 33 << "2.5 0.83"
                                         << "4 1.32";
        QTest::newRow("another role") << 7 << manager << 1 << 120 << "none"
                                      << "none";
        QTest::newRow("another type") << 8 << hairdresser << 2 << 120 << "none"
                                      << "none";
        // Here a rule is found but earns nothing, which is a different result from finding no
        // rule.
        QTest::newRow("unknown kind") << 7 << hairdresser << 2 << 120 << "nothing"
                                      << "nothing";
    }
    void finds_rules_and_computes() {
        QFETCH(int, product);
        QFETCH(int, role);
        QFETCH(int, type);
        QFETCH(int, money);
        commission_rules rules;
        // Product 7 is read along with the wanted one, so that find() has rules of other goods to
        // tell apart.
        rules.read({7, product});
        const auto* rule = rules.find(product, role, type);
        const auto earned = [&](bool appointed) -> QString {
            if (!rule)
                return "none";
            const auto earned = rule->earned({.money = money}, appointed);
            return earned ? host::format(earned->percent, u"0.###") + ' ' + host::format(earned->money, u"0.####")
                          : "nothing";
        };
        QTEST(earned(false), "plain");
        QTEST(earned(true), "appointed");
    }

    void credits_one_line() {
        add_line(percentage, 60, 2);
        add_line(as_his_role, 33);
        open_for(1, [this] {
            QCOMPARE(dialog().st_name.text(), "商品7");
            QVERIFY(dialog().dw_1.has_focus());
            user::click(dialog().dw_1, 100, 50);  // sorts the list
            // Sorting chooses nobody, so the confirmation is refused and the dialog stays open.
            user::click(dialog().cb_1);
            QCOMPARE(messages_.take(), QStringList{"请选择参与提成的员工..."});
            QVERIFY(!page().dw_sy_tc.visible() && dialog().dw_1.has_focus());

            // This employee has no matching rule: the name is taken, while rate and amount stay
            // empty.
            click_employee("林晓燕");
            QCOMPARE(shown(), "林晓燕||");
            click_employee("周子豪");
            QCOMPARE(shown(), "周子豪|15|18.00");
            user::click(dialog().dw_1, 100, 50);
            user::click(dialog().cbx_is_zd);
            QCOMPARE(shown(), "周子豪|20|24.00");
            dialog().em_tc_jine.set_focus();
            // The typed amount replaces the computed 24.00, but the rate of 20 is still written to
            // the row.
            user::type("119.5");
            user::click(dialog().cb_1);
        });
        auto& list = page().dw_sy_tc;
        QVERIFY(list.visible());
        QCOMPARE(list.row_count(), 1);
        QCOMPARE(row_of(1, {u"company_id", u"store_id", u"from_store_id", u"product_id", u"employee_id",
                            u"product_type", u"product_name", u"number", u"money"}),
                 "1|1|" + li_from_store_id.to_text() + "|7|3|1|商品7|2|120.00");
        QCOMPARE(row_of(1, {u"percent_point", u"percent_money", u"is_appoint", u"status"}), "20|119.50|1|1");
        // Both ids stay null here, because the row belongs to a sale that has not been stored.
        QVERIFY(list.item(1, u"id").is_null() && list.item(1, u"order_id").is_null());
        QCOMPARE(list.display_text(*list.layout().object(u"employee_id"), 1), "周子豪");

        // What a rule gives is never asked about, even when it is more than the line has brought.
        sale_page::click_line(2, "p_del");
        add_line(fixed_amount, 3);
        sale_page::commission(2, "周子豪");
        QCOMPARE(row_of(2, {u"money", u"percent_money"}), "3.00|5.00");
    }

    void credits_the_whole_document() {
        add_line(percentage, 60, 2);
        add_line(as_his_role, 33);
        add_line(fixed_amount, 30, 3);
        add_line({.id = 1, .product_type = 2}, 500);
        for (int i = 0; i < 50; ++i) add_line({.id = 100 + i, .product_type = 1}, 100);
        page().dw_syjz_1.scroll_to_row(1);
        open_for(3, [] {
            // The arrow chooses someone first; the click after it has to win, which the row of
            // employee 4 shows below.
            user::press(Qt::Key_Down);
            click_employee("吴佳琪");
            user::press(Qt::Key_Return);
        });
        long long round_trips = 0;
        open_for(2, [&] {
            // Counted from inside the dialog, so that opening it is left out. A query for each of
            // the 54 lines would go far beyond the limit of 2.
            round_trips = host::transaction::round_trips();
            click_employee("周子豪");
            user::click(dialog().rb_all);
            QVERIFY(!dialog().em_tc_jine.enabled());
            // The sum over all lines: 18.00 + 0.83 + 5.00 + 0 for the 500 line, which has no rule,
            // + 50 times 2.50. No single rate fits, so that box is empty.
            QCOMPARE(shown(), "周子豪||148.83");
            user::click(dialog().cb_1);
            round_trips = host::transaction::round_trips() - round_trips;
        });
        QVERIFY2(round_trips <= 2, qPrintable(QString::number(round_trips)));
        QStringList rows;
        for (const long row : {1, 2, 3, 4, 54, 55})
            rows += row_of(
                row, {u"employee_id", u"product_id", u"money", u"percent_point", u"percent_money", u"is_appoint"});
        // The rate of 2.5 reads as 3 in this text, while the 2.50 on a line of 100 shows that the
        // exact rate was used. Employee 4 keeps the row from the first dialog.
        QCOMPARE(rows, (QStringList{"3|7|120.00|15|18.00|2", "3|9|33.00|3|0.83|2", "3|8|90.00|0|5.00|2",
                                    "3|1|500.00|0|0.00|2", "3|149|100.00|3|2.50|2", "4|8|90.00|0|5.00|2"}));
        // The commissions of a deleted line are deleted.
        sale_page::click_line(3, "p_del");
        // Two of the 55 rows go, one for each employee credited on that line.
        QCOMPARE(page().dw_sy_tc.row_count(), 53);
        QCOMPARE(page().dw_sy_tc.find("product_id = 8", 1, 53), 0);
    }

    void follows_its_line() {
        add_line(percentage, 60, 2);
        add_line(as_his_role, 33);
        sale_page::commission(1, "周子豪");
        // The same employee may be credited twice on a line; this second row has a typed amount.
        sale_page::commission(1, "周子豪", "18.5");
        sale_page::commission(2, "周子豪");
        sale_page::click_line(1, "product_number");
        user::type("3");
        sale_page::click_line(2, "product_price");
        user::press(Qt::Key_Backspace);
        user::type("66");
        QStringList rows;
        for (const long row : {1, 2, 3}) rows += row_of(row, {u"number", u"money", u"percent_money"});
        QCOMPARE(rows, (QStringList{"3|180.00|27.00", "3|180.00|18.50", "1|66.00|1.65"}));
    }

    /// Without a mouse: the arrows choose, Enter confirms.
    void works_by_keyboard() {
        add_line(percentage, 60, 2);
        open_for(1, [] {
            QCOMPARE(shown(), "||");
            QCoreApplication::processEvents();  // the list is painted before it takes arrows
            user::press(Qt::Key_Down);
            // The first arrow chooses row 1 instead of stepping past it to row 2.
            QCOMPARE(dialog().dw_1.row(), 1);
            QCOMPARE(dialog().st_xm.text(), dialog().dw_1.item_text(1, u"username"));
            user::press(Qt::Key_Down);
            user::press(Qt::Key_Down);
            QCOMPARE(shown(), "周子豪|15|18.00");
            user::press(Qt::Key_Tab);
            user::press(Qt::Key_Space);
            QCOMPARE(shown(), "周子豪|20|24.00");
            user::press(Qt::Key_Return);
        });
        QCOMPARE(row_of(1, {u"employee_id", u"percent_money"}), "3|24.00");

        // The employee who was chosen first stays chosen when the list is sorted.
        QString first;
        open_for(1, [&] {
            first = dialog().dw_1.item_text(1, u"id");
            // With nobody chosen yet, Enter takes the employee of the first row and leaves the
            // dialog open, unlike Enter after a choice.
            user::press(Qt::Key_Return);
            for (int click = 0; click < 2; ++click) user::click(dialog().dw_1, 100, 50);
            // Without a different employee on top, the check after the dialog could not tell a
            // kept choice from a new one.
            QVERIFY(dialog().dw_1.item_text(1, u"id") != first);
            user::click(dialog().cb_1);
        });
        QCOMPARE(row_of(2, {u"employee_id"}), first);
    }

    void credits_nobody_before_the_rules_are_there() {
        add_line(percentage, 60, 2);
        open_for(1, [this] {
            till_->line.set_reachable(false);
            click_employee("周子豪");
            // When the rules can't be read, not even the name is taken, so cb_1 has nobody to
            // credit.
            QCOMPARE(shown(), "||");
            user::click(dialog().cb_1);
            QCOMPARE(messages_.take(), (QStringList{"提成规则读取失败，请稍后重试 ...", "请选择参与提成的员工..."}));
            till_->line.set_reachable(true);
            // The failure is not remembered: the same click reads the rules once the line is back.
            click_employee("周子豪");
            QCOMPARE(shown(), "周子豪|15|18.00");
        });
    }

private:
    message_recorder messages_;
    std::optional<till> till_;
};

QTEST_MAIN(test_commission)
#include "test_commission.moc"
