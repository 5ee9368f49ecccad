/*
 * Suspends sales on the sale page, finds them in the list of waiting orders and resumes, changes
 * or settles them, comparing the page with the database. Most tests begin with suspend(), which
 * stores an order of one product with one commission; they resume it through the list, as a
 * cashier would, or directly with resume_last(). Rows are also changed by SQL to play another till
 * or another program. The tests share one desk and one database, so those that leave a sale on the
 * page clear it, and changed prices are set back.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/books.h"
#include "tests/support/drawn_texts.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using namespace sale_page;

namespace {

const QString shampoo = "2100000024797", member_phone = "13658905794";
// Status, member, amount and discount of the newest order, separated by spaces. The status comes
// first so that a test can cut it off and compare the rest before and after payment.
const QString latest =
    "SELECT order_status, member_id, pay_money, reduce_money FROM store2.kt_order_product "
    "WHERE id = (SELECT MAX(id) FROM store2.kt_order_product)";

tabpage_gdlb& orders() {
    return desk::pages().tabpage_gdlb;
}
// Replaces the previous search: an empty text has to bring back the whole list.
void look_for(const QString& text) {
    user::click(orders().sle_gd_member);
    user::paste(text);
    user::press(Qt::Key_Return);
}

}  // namespace

class test_tabpage_gdlb : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        books_.run("ALTER TABLE store2.kt_order_product MODIFY member_id int");  // NULL in orders of other programs
        open();
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void shows_whole_names() {
        const auto& list = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb).dw_gd_01;
        // Records the texts as they are painted, since a name too long for its column would be
        // shortened only there, with an ellipsis.
        drawn_texts screen{list.widget()->size(), 96};
        list.widget()->render(&screen);
        const QString seen = screen.lines().join('\n');
        QVERIFY2(seen.contains("头皮清洁护理等多个商品") && !seen.contains("…"), qPrintable(seen));
    }

    void pays_what_was_suspended() {
        suspend(member_phone, "3.5");
        const QString waiting = books_.read(latest);
        books_.changes();

        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        QVERIFY(row_of_last() > 0);
        look_for(member_phone);
        QCOMPARE(orders().dw_gd_01.item_text(1, u"phone"), member_phone);
        // The newest order is the last row, also among those of one member.
        orders().dw_gd_01.scroll_to_row(orders().dw_gd_01.row_count());
        user::click(orders().cb_gd_sk);

        // Resuming turns to the sale page, which must show the member, the amount and the discount
        // just as they were stored.
        QCOMPARE(&desk::pages().shown(), &page());
        QCOMPARE(page().dw_hyxx.item_text(1, u"id") + ' ' + page().em_jine.text() + ' ' + page().sle_youhui.text(),
                 waiting.section(' ', 1));
        QCOMPARE(page().dw_sy_tc.row_count(), 1);
        // The actions are handed over because they have to run while the checkout window is open.
        at_checkout([] {
            user::click(host::the<w_syqt_syjz>()->rb_xj);
            user::click(host::the<w_syqt_syjz>()->cb_sk);
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        // Only the status may differ: payment sets it to 1 and settles the waiting order itself.
        // The space at the end of the filter below keeps out the tables of lines and commissions,
        // whose names begin alike, so no second order may have been added.
        QCOMPARE(books_.read(latest), "1" + waiting.sliced(1));
        QVERIFY(books_.changes().filter("kt_order_product ").isEmpty());
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        QVERIFY(row_of_last() < 1);
    }

    void is_up_to_date_when_the_desk_comes_back() {
        for (int order = 0; order < 2; ++order) suspend("", "");
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        const auto& list = orders().dw_gd_01;
        orders().dw_gd_01.scroll_to_row(list.row_count());
        const long rows = list.row_count();
        const QString last = list.item_text(rows, u"id"), first = list.item_text(1, u"id");
        host::the<w_navi>()->set_focus();
        // The order in the first row leaves the list while the desk is in the background. The
        // current row then has to follow its order, which moves up by one, and not stay at its
        // number.
        books_.run("UPDATE store2.kt_order_product SET order_status = 3 WHERE id = ?", {first});
        host::the<w_index_syqt>()->set_focus();
        QCOMPARE(list.row_count(), rows - 1);
        QCOMPARE(list.item_text(list.row(), u"id"), last);
    }

    void changes_what_was_suspended() {
        suspend("", "3.5");
        resume_last();
        commission(1, "周子豪", "7");
        const auto earned = [](long row) { return page().dw_sy_tc.item_number(row, u"percent_money"); };
        const auto before = earned(1);
        QVERIFY(before > 0);
        // Tripling the quantity triples the commission that was calculated, while the typed 7
        // stays. The discount of 3.5 belonged to the old amount and is emptied.
        click_line(1, "product_number");
        user::type("3");
        QCOMPARE(earned(1), before * 3);
        QCOMPARE(earned(2), 7);
        QVERIFY(page().sle_youhui.text().isEmpty());
        page().clear();
    }

    /// Another program has sold the same goods on a second line, to nobody in particular.
    void keeps_the_commission_of_each_line() {
        suspend("", "");
        const QString last = " ORDER BY id DESC LIMIT 1";
        books_.run("UPDATE store2.kt_order_product SET member_id = NULL" + last);
        // The second line has the same product but a quantity of 2 and an amount of 100, so the
        // two lines can be told apart only by their figures.
        books_.run(
            "INSERT INTO store2.kt_order_product_info (company_id, order_id, product_id, product_name, product_number, "
            "product_price, product_money, product_type) SELECT company_id, order_id, product_id, product_name, 2, 50, "
            "100, product_type FROM store2.kt_order_product_info" +
            last);
        // Converts the commission to the new amount at the same rate, so that it fits the second
        // line as the first one fits its own.
        books_.run(
            "INSERT INTO store2.kt_order_product_percent (company_id, order_id, product_id, product_type, employee_id, "
            "product_money, product_number, percent_money, status) SELECT company_id, order_id, product_id, "
            "product_type, employee_id, 100, 2, ROUND(100 * percent_money / product_money, 2), status FROM "
            "store2.kt_order_product_percent" +
            last);
        resume_last();
        const auto& earned = page().dw_sy_tc;
        const auto first = earned.item_number(1, u"percent_money"), second = earned.item_number(2, u"percent_money");
        // Only the commission of the changed line may grow. If commissions were matched by product
        // alone, the second one would change with it.
        click_line(1, "product_number");
        user::type("3");
        QCOMPARE(earned.item_number(1, u"percent_money"), first * 3);
        QCOMPARE(earned.item_number(2, u"percent_money"), second);
        QVERIFY(second > 0 && page().cbx_sk.checked());
        page().clear();
    }

    void shares_commissions_among_equal_lines_data() {
        QTest::addColumn<QString>("employees");  // in the order of their commissions
        QTest::addColumn<QString>("changed");    // the amount of the lines since then
        QTest::addColumn<QString>("left");       // when one of the two lines was deleted
        QTest::newRow("one for each line") << "3 4" << "" << "3";
        // In this row and the next, both employees earn on both lines, stored in either order;
        // deleting one line must leave each of them once. In the row above, each line has one
        // employee, and the first commission stays with the first line.
        QTest::newRow("line by line") << "3 4 3 4" << "" << "3 4";
        QTest::newRow("employee by employee") << "3 3 4 4" << "" << "3 4";
        QTest::newRow("other amounts") << "3 4 3 4" << "70" << "3 4";
    }
    /// Another program has sold the same goods on two lines with equal amounts.
    void shares_commissions_among_equal_lines() {
        QFETCH(QString, employees);
        QFETCH(QString, changed);
        suspend("", "");
        const QString last = " ORDER BY id DESC LIMIT 1";
        // Doubles the newest row of a table. The id is not among the columns, so the copy gets one
        // of its own and becomes the newest row itself.
        const auto copy = [&](const QString& table, const QString& columns) {
            books_.run("INSERT INTO " + table + " (" + columns + ") SELECT " + columns + " FROM " + table + last);
        };
        // Has to come before the copy, so that both lines get the new amount while the commissions
        // keep the old one and no longer match by it.
        if (!changed.isEmpty())
            books_.run("UPDATE store2.kt_order_product_info SET product_money = ?" + last, {changed});
        copy("store2.kt_order_product_info",
             "company_id, order_id, product_id, product_name, product_number, product_price, product_money, "
             "product_type");
        const QString commissions = "store2.kt_order_product_percent";
        bool first = true;
        for (const auto& employee : employees.split(' ')) {
            // The first employee takes over the commission that suspend() has made; each further
            // one gets a copy. For 3 4 3 4 that is one row and three copies.
            if (!std::exchange(first, false))
                copy(commissions,
                     "company_id, order_id, product_id, product_type, product_money, product_number, percent_money, "
                     "status");
            books_.run("UPDATE " + commissions + " SET employee_id = ?" + last, {employee});
        }
        resume_last();
        click_line(2, "p_del");
        const auto& earned = page().dw_sy_tc;
        QStringList left;
        for (long row = 1; row <= earned.row_count(); ++row) left += earned.item_text(row, u"employee_id");
        left.sort();
        // Cleared before the check, because a failed check leaves the test and the next row would
        // find a sale on the page.
        page().clear();
        QTEST(left.join(' '), "left");
    }

    void gives_a_walk_in_order_to_a_member_without_sex() {
        // The missing sex has to be coped with twice: when the member is served, and when the
        // order is resumed under his name.
        books_.run("UPDATE store.kt_member SET sex = NULL WHERE phone = ?", {member_phone});
        suspend("", "");
        resume_last();
        serve(member_phone);
        QVERIFY(!page().cbx_sk.checked());
        QCOMPARE(page().st_zt.text(), "会员模式");
        messages_.answer({1});
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ..."}));
        resume_last();
        at_checkout([] {
            user::click(host::the<w_syqt_syjz>()->rb_xj);
            user::click(host::the<w_syqt_syjz>()->cb_sk);
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
    }

    void gives_another_customer_his_prices_data() {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("since");
        QTest::addColumn<QString>("list");
        QTest::addColumn<int>("answer");
        QTest::addColumn<QString>("prices");  // for a walk-in customer, then for another member
        QTest::addColumn<int>("questions");
        const auto row = [](const char* name, const char* typed, const char* since, const char* list, int answer,
                            const char* prices, int questions) {
            QTest::newRow(name) << typed << since << list << answer << prices << questions;
        };
        // List prices are written as retail price, then member price. The order is made for a
        // member, then given to a walk-in customer and to another member, so both prices have to
        // turn up: 88.00, then 80.00, and no question is needed.
        row("of the list", "", "", "88 80", 0, "88.00 80.00", 0);
        // Answer 2 keeps the typed 70, and the question returns with the second customer. In the
        // next row 88 is what a walk-in customer pays anyway, so one question is enough.
        row("typed", "70", "", "88 80", 2, "70.00 70.00", 2);
        row("typed like the other price", "88", "", "88 80", 2, "88.00 88.00", 1);
        // A price typed after the order was resumed is kept without a question.
        row("typed since it waits no more", "", "70", "88 80", 0, "70.00 70.00", 0);
        // The list rose from 88 and 80 to 98 and 90 while the order waited. One answer 1 accepts
        // the new prices, and from then on the price follows the customer.
        row("raised while it waited", "", "", "98 90", 1, "98.00 90.00", 1);
    }
    void gives_another_customer_his_prices() {
        const auto type_price = [](const QString& price) {
            if (price.isEmpty())
                return;
            click_line(1, "product_price");
            user::type(price);
        };
        const auto set_list = [this](const QString& prices) {
            books_.run("UPDATE store2.kt_product SET retail_price = ?, member_price = ? WHERE bar_code = ?",
                       {prices.section(' ', 0, 0), prices.section(' ', 1), shampoo});
        };
        QFETCH(QString, typed);
        QFETCH(QString, since);
        QFETCH(QString, list);
        QFETCH(int, answer);
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        serve(member_phone);
        enter_code(shampoo);
        type_price(typed);
        messages_.answer({1});
        user::click(page().cb_gd);
        // Drops the messages of the suspension, so that the count at the end holds only the
        // questions about prices.
        messages_.take();
        set_list(list);
        resume_last();
        type_price(since);
        QStringList prices;
        for (const char* customer : {"", "V000002"}) {
            if (answer > 0)
                messages_.answer({answer});
            serve(customer);
            prices += page().dw_syjz_1.item_text(1, u"product_price");
        }
        // The list prices are set back before the checks, since a failed check would leave them
        // changed for the next row.
        set_list("88 80");
        QTEST(prices.join(' '), "prices");
        QTEST(static_cast<int>(messages_.take().size()), "questions");
        // An answer that no question has used must not reach the next row.
        messages_.answer({});
        page().clear();
    }

    void leaves_alone_what_another_till_has_settled() {
        // Either change takes the order out of the waiting ones: status 1 is what payment sets,
        // and the other marks it as deleted.
        for (const char* change : {"order_status = 1", "delete_time = '1'"}) {
            suspend("", "");
            desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
            auto& list = orders().dw_gd_01;
            const long before = list.row_count();
            const QString id = books_.read("SELECT MAX(id) FROM store2.kt_order_product");
            list.scroll_to_row(row_of_last());
            books_.run(QString{"UPDATE store2.kt_order_product SET %1 WHERE id = ?"}.arg(change), {id});
            user::click(orders().cb_gd_sk);
            QCOMPARE(messages_.take(), QStringList{"该挂单已在别处结算或删除，列表已刷新 ..."});
            QCOMPARE(list.row_count(), before - 1);
            // No other order becomes current.
            user::click(orders().cb_gd_sk);
            QCOMPARE(messages_.take(), QStringList{"请选择挂单 ..."});
            QCOMPARE(&desk::pages().shown(), &orders());
            QCOMPARE(page().dw_syjz_1.row_count(), 0);
        }
    }

    void tells_when_an_order_cannot_be_read() {
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        user::click(orders().rb_sk_zt);
        orders().dw_gd_01.set_row(1);
        // The first request after the click reads the list again. Its failure is shown in the list
        // itself, so no message may appear.
        till_.line.cut(1, cut_proxy::before, true);
        user::click(orders().cb_gd_sk);
        QCOMPARE(messages_.take(), QStringList{});
        QVERIFY(orders().dw_gd_01.read_failed());  // the list shows the error
        till_.line.set_reachable(true);
        user::click(orders().rb_sk_zt);
        // Counts the requests that turning to the sale page makes by itself. The cut below comes
        // one request later than this number, where the message about the order is expected
        // instead of an error in the list.
        const auto before = till_.line.requests().size();
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        const auto of_the_page = static_cast<int>(till_.line.requests().size() - before);
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        // This failure ends by itself: the clicks that follow work without set_reachable(true).
        till_.line.cut(of_the_page + 1, cut_proxy::refused);
        user::click(orders().cb_gd_sk);
        QCOMPARE(messages_.take(), QStringList{"挂单资料读取失败，请稍后重试 ..."});
        user::click(orders().rb_sk_zt);
        user::click(orders().cb_gd_sk);
        QCOMPARE(&desk::pages().shown(), &page());
        QVERIFY(page().dw_syjz_1.row_count() > 0);
        page().clear();
    }

    /// Without staff and rules, commissions could not follow a changed quantity.
    void reads_the_whole_order_or_nothing() {
        suspend("", "");
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        user::click(orders().rb_sk_zt);
        auto& list = orders().dw_gd_01;
        list.scroll_to_row(row_of_last());
        int read = 0;
        // Lets the first request of the click fail, then the second, and so on, until the click
        // makes fewer requests than the number to be cut. With six requests, rounds 1 to 6 fail
        // and round 7 reads the whole order and leaves the loop. After each failure the sale page
        // must be empty, and the list is read again for the next try.
        for (;;) {
            till_.line.cut(++read, cut_proxy::before, true);
            const auto before = till_.line.requests().size();
            user::click(orders().cb_gd_sk);
            till_.line.set_reachable(true);
            if (static_cast<int>(till_.line.requests().size() - before) < read)
                break;
            QVERIFY(list.read_failed());
            QVERIFY(page().dw_syjz_1.row_count() == 0 && !page().customer.served());
            user::click(orders().rb_sk_zt);
            list.scroll_to_row(list.row_count());
        }
        // The last cut was not reached and would otherwise hit a later request.
        till_.line.cut(0, cut_proxy::before);
        // More than 6 means that at least six different requests have failed once; fewer would
        // show that the loop ended too early.
        QCOMPARE_GT(read, 6);
        QVERIFY(page().dw_sy_tc.item_number(1, u"rate") > 0);
        page().clear();
    }

    void finds_members_literally() {
        suspend(member_phone, "");
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        user::click(orders().rb_hy_zt);
        const long all = orders().dw_gd_01.row_count();
        QVERIFY(all > 0);
        // Taken as a pattern or as part of the statement, these texts would find orders or cause
        // an error; taken literally, they match no member.
        for (const char* text : {"'", "%", "_", "~", "' or 1 = 1 --", "\") or (1=1"}) {
            look_for(text);
            QCOMPARE(orders().dw_gd_01.row_count(), 0);
        }
        look_for("1");
        const long some = orders().dw_gd_01.row_count();
        QVERIFY(some > 0);
        // Read again, the list still shows only the members that match the search box.
        user::click(orders().rb_hy_zt);
        QCOMPARE(orders().dw_gd_01.row_count(), some);
        look_for("");
        QCOMPARE(orders().dw_gd_01.row_count(), all);
        look_for("'");
        // The list of walk-in orders has no use for a member's name, so changing to it empties the
        // search box instead of keeping the filter that found nothing.
        user::click(orders().rb_sk_zt);
        QVERIFY(orders().dw_gd_01.row_count() > 0 && orders().sle_gd_member.text().isEmpty());
    }

private:
    /// The row of the newest order.
    long row_of_last() {
        // Rows count from 1; a result below 1 means that the order is not in the list.
        const auto& list = orders().dw_gd_01;
        return list.find("id = " + books_.read("SELECT MAX(id) FROM store2.kt_order_product"), 1, list.row_count());
    }
    // Resumes by id and number without the list, for tests that are not about choosing a row.
    void resume_last() {
        QVERIFY(
            page().resume({host::number(books_.read("SELECT MAX(id) FROM store2.kt_order_product")),
                           books_.read("SELECT order_number FROM store2.kt_order_product ORDER BY id DESC LIMIT 1")}));
    }
    // An empty member stands for a walk-in customer, and an empty discount leaves the field
    // untouched. Answer 1 confirms the question, and both messages are taken here, so the caller
    // starts without any.
    void suspend(const QString& member, const QString& discount) {
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        serve(member);
        enter_code(shampoo);
        commission(1, "周子豪");
        if (!discount.isEmpty())
            type_into(page().sle_youhui, discount);
        messages_.answer({1});
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ..."}));
    }

    // Declared first, the till exists before the books and the recorder and is destroyed after
    // them.
    till till_;
    books books_;
    message_recorder messages_;
};

QTEST_MAIN(test_tabpage_gdlb)
#include "test_tabpage_gdlb.moc"
