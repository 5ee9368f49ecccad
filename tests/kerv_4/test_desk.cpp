/*
 * Works the desk window as a cashier would: changing pages, clearing, closing and resizing it,
 * choosing a member, and above all putting an order aside with cb_gd and resuming it. Most order
 * tests fill the page, click cb_gd, take the newest order id with last_order and compare what the
 * tables of store2 then hold. One till and one frame window serve the whole run, and stored orders
 * stay in the database from test to test. Messages are recorded in order, answers are prepared
 * before the step that asks, and a message left over fails the test.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/module_menu/m_module.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using sale_page::add_line, sale_page::page;

namespace {

// The desk must be open when this is called; after closing it, a test asks host::the for the null
// pointer instead.
w_index_syqt& the_desk() {
    return *host::the<w_index_syqt>();
}

/// One row as text, its columns divided by "|".
QString read(const QString& sql, std::initializer_list<host::value> arguments = {}) {
    const auto rows = sqlca2.select(sql, arguments);
    QStringList texts;
    for (const auto& row : rows.value())
        for (const auto& column : row) texts += column.is_null() ? "null" : column.to_text();
    // Ends the transaction that the query ran in, so that the next read starts afresh and sees
    // what has been committed since.
    sqlca2.rollback();
    return texts.join('|');
}
// Finds the order just stored, so it has to be read before another one is added.
const QString last_order = "SELECT MAX(id) FROM store2.kt_order_product";

void choose(const char* item) {
    // Built at the first call, which init() makes after initTestCase() has set up the till and the
    // frame.
    static const m_module menu;
    for (const auto* module : menu.items())
        for (auto* one : module->items())
            if (one->name == item)
                one->clicked();
    // Work that the click has posted must be done before a test looks at the desk. A name that no
    // item has would click nothing, without an error.
    host::run_posted();
}

/// Fills the page with two lines, 88.50 together, and a commission, for a member or a walk-in customer.
void fill_page(int member_id) {
    // The customer is set before the goods, because taking a member over a filled cart brings up a
    // question about prices. A QVERIFY that fails in here leaves only this function; the test is
    // marked as failed but runs on.
    page().clear();
    if (member_id == 0) {
        QVERIFY(page().customer.restore(0));
    } else {
        QVERIFY(page().customer.take(member_id));
    }
    // Two pieces at 30 make 60.00 of goods and cost 2 times 18, which is 36.00.
    add_line({.id = 1, .buy_price = 18, .product_name = "洗发水", .product_type = 1}, 30, 2);
    // scaled(2850, 2) is 28.50. This service has no buying price, so it adds nothing to the cost.
    add_line({.id = 2, .product_name = "护理", .product_type = 2}, host::decimal::scaled(2850, 2));
    sale_page::commission(1, "周子豪", "5");
}

}  // namespace

class test_desk : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        host::open<w_frame>();
        host::run_posted();
    }
    void cleanupTestCase() { till_.reset(); }
    // Brings back the cashier page, and opens the desk again when the test before has closed it.
    void init() { choose("m_10"); }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void shows_the_page_of_its_item() {
        const auto shown = [] {
            return the_desk().title() + '|' + the_desk().st_win_name.text() + '|' + the_desk().p_logo.picturename();
        };
        // init() has opened the desk already, so it is closed first to see a new one open directly
        // on another page.
        host::close(the_desk());
        choose("m_1");
        QCOMPARE(shown(), "次卡扣减|次卡扣减|pic\\1.png");
        choose("m_10");
        QCOMPARE(shown(), "收银记账|收银记账|pic\\10.png");
        // Changes the page without the menu: title, heading and picture must follow all the same.
        the_desk().show_page(the_desk().tab_1.tabpage_hycz);
        QCOMPARE(shown(), "会员充值|会员充值|pic\\2.png");
        host::close(the_desk());
        // The desk was closed on another page, which must not decide where the new one opens.
        choose("m_10");
        QCOMPARE(shown(), "收银记账|收银记账|pic\\10.png");
        QVERIFY(page().sle_member.has_focus());
    }

    void offers_what_another_till_has_changed() {
        const auto& goods = page().dw_spxx;
        const long before = goods.row_count();
        const auto mark_deleted = [](const char* when) {
            // Any value in deletetime takes the product off the list and NULL puts it back. The
            // commit is needed for the page to see the change.
            QVERIFY(sqlca2.execute(QString{"UPDATE store2.kt_product SET deletetime = %1 WHERE id = 1"}.arg(when)));
            QVERIFY(sqlca2.commit());
        };
        // Read while the product is still listed, for use in the search below.
        const QString code = read("SELECT bar_code FROM store2.kt_product WHERE id = 1");
        mark_deleted("'1'");
        user::click(page().cb_all_cp);
        QCOMPARE(goods.row_count(), before - 1);
        // A search that finds nothing reads the goods again.
        mark_deleted("NULL");
        user::type_into(page().sle_sp_find, code);
        // The product is back in the database, but the page still searches the goods it read
        // before.
        QCOMPARE(goods.row_count(), 0);
        user::press(Qt::Key_Return);
        QCOMPARE(goods.row_count(), 1);
        // Enter finds the one product and tries to sell it, which needs a customer first.
        QCOMPARE(messages_.take(), QStringList{"请选择【会员】消费还是【散客】消费 ..."});
        page().clear();
        QCOMPARE(goods.row_count(), before);
    }

    void clears_the_shown_page() {
        fill_page(1);
        // Enter alone stays on the page.
        the_desk().tab_1.select_tab(7);
        QCOMPARE(the_desk().tab_1.selectedtab(), 1);
        // Answer 1 agrees to leave. The first attempt had no answer prepared and got the default
        // one, which stays.
        messages_.answer({1});
        the_desk().tab_1.select_tab(7);
        QCOMPARE(messages_.take(), (QStringList{"还有内容没有保存，确定离开吗 !", "还有内容没有保存，确定离开吗 !"}));
        // st_new works on the page that is shown, tab 7, so the cart on tab 1 keeps its two lines.
        user::click(the_desk().st_new);
        QCOMPARE(page().dw_syjz_1.row_count(), 2);
        the_desk().tab_1.select_tab(1);
        // The abandoned cart is emptied on the return to its page, without a further question. The
        // sum checks three lists at once, since counts can't cancel each other out.
        QCOMPARE(page().dw_syjz_1.row_count() + page().dw_hyxx.row_count() + page().dw_sy_tc.row_count(), 0);
        QVERIFY(page().sle_member.enabled() && page().cbx_sk.enabled() && !page().dw_sy_tc.visible());
        QCOMPARE(page().st_zt.text() + page().em_jine.text(), "...0.00");
    }

    void asks_before_a_cart_is_lost() {
        fill_page(0);
        messages_.answer({2});
        // Closing the frame asks about the cart as well, and answer 2 keeps everything open.
        host::close(*host::the<w_frame>());
        QCOMPARE(page().dw_syjz_1.row_count(), 2);
        messages_.answer({1});
        host::close(the_desk());
        QVERIFY(!host::the<w_index_syqt>());
        choose("m_10");
        // A new desk has an empty cart and closes without a question, so three attempts with goods
        // or without leave only two messages.
        host::close(the_desk());
        QCOMPARE(messages_.take(), (QStringList{"还有商品没有结账，确定关闭吗 !", "还有商品没有结账，确定关闭吗 !"}));
    }

    void follows_the_size_of_the_window() {
        const auto places = [] {
            const auto& tab = the_desk().tab_1;
            return std::vector{tab.width(),
                               tab.height(),
                               page().dw_syjz_1.height(),
                               page().dw_spxx.height(),
                               page().dw_sy_tc.height(),
                               page().rr_syjz2.y(),
                               page().cb_jz.y(),
                               page().em_jine.y()};
        };
        // Two sizes, 100 apart in both directions, show that the layout depends on the window: the
        // tab stays 60 narrower and 300 lower than it, lists grow by 100, and the controls below
        // them move down by 100.
        the_desk().set_size(6208, 2496);
        QCOMPARE(places(), (std::vector{6148, 2196, 1656, 1906, 906, 1891, 1941, 1956}));
        the_desk().set_size(6308, 2596);
        QCOMPARE(places(), (std::vector{6248, 2296, 1756, 2006, 1006, 1991, 2041, 2056}));
    }

    void picks_the_member_of_the_current_row() {
        auto& list = page().dw_member_find;
        list.search("");
        list.show();
        list.set_focus();
        user::press(Qt::Key_Down);
        user::press(Qt::Key_Down);
        // Two arrows lead from row 1 to row 3. The id is noted before Enter, which hides the list.
        const auto id = list.item_number(3, u"id");
        user::press(Qt::Key_Return);
        QCOMPARE(page().dw_hyxx.item_number(1, u"id"), id);
        QCOMPARE(page().st_zt.text(), "会员模式");
        // Once a member is chosen, both ways of choosing a customer are locked until the page is
        // cleared.
        QVERIFY(!list.visible() && !page().sle_member.enabled() && !page().cbx_sk.enabled());
        QVERIFY(page().sle_sp_find.has_focus());
        page().clear();

        // A double click below the last row takes the current one too.
        list.search("");
        list.doubleclicked(0, 0, 0, {});
        QCOMPARE(page().st_zt.text(), "会员模式");
        // Doing it again must not leave the member's details on show.
        list.doubleclicked(0, 0, 0, {});
        QVERIFY(!page().dw_hyxx.visible());
    }

    void stores_a_waiting_order_data() {
        QTest::addColumn<int>("member_id");
        QTest::addColumn<QString>("discount");
        QTest::addColumn<QString>("money");  // order, discount, due, goods, services, profit, cost
        // The profit of 52.50 is 88.50 less the cost of 36.00.
        QTest::newRow("walk-in") << 0 << ""
                                 << "88.50|0.00|88.50|60.00|28.50|52.50|36.00";
        QTest::newRow("member") << 5 << ""
                                << "88.50|0.00|88.50|60.00|28.50|52.50|36.00";
        // The discount lowers only the amount due; the profit is still reckoned from the full
        // 88.50.
        QTest::newRow("discount") << 5 << "10"
                                  << "88.50|10.00|78.50|60.00|28.50|52.50|36.00";
        // 95 percent of 88.50 is 84.075, rounded to 84.08. The discount is the rest, 4.42;
        // rounding its own 4.425 would give 4.43 and the two would not add up.
        QTest::newRow("95 percent") << 0 << "95%"
                                    << "88.50|4.42|84.08|60.00|28.50|52.50|36.00";
    }
    void stores_a_waiting_order() {
        QFETCH(int, member_id);
        QFETCH(QString, discount);
        fill_page(member_id);
        // The box must be picked before the next line, because remove() takes the percent sign out
        // of the text itself.
        const auto& box = discount.endsWith('%') ? page().sle_zk : page().sle_youhui;
        user::type_into(box, discount.remove('%'));
        // No answer is prepared for the question, and its default goes on with storing.
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ..."}));
        QCOMPARE(page().dw_syjz_1.row_count(), 0);

        const auto id = read(last_order);
        // The last condition checks one more column: if the two totals differed, no row would come
        // back and the comparison would fail.
        QTEST(read("SELECT order_money, reduce_money, pay_money, goods_money, service_money, profit_money, buy_price "
                   "FROM store2.kt_order_product WHERE id = ? AND product_total_price = order_money",
                   {id}),
              "money");
        // The order is named after its first product, product_number counts pieces (2 + 1), and
        // status 2 marks it as waiting. The two times must be equal on a new order.
        QCOMPARE(
            read("SELECT company_id, store_id, employee_id, member_id, order_name, order_status, product_number, "
                 "order_type, pay_id, is_point_convert, is_swap, give_score, delete_time, createtime = editor_time "
                 "FROM store2.kt_order_product WHERE id = ?",
                 {id}),
            "1|1|2|" + QString::number(member_id) + "|洗发水等多个商品|2|3|1|7|2|2|0|null|1");
        // The order copies this from the member; a walk-in customer gets 0.
        QCOMPARE(read("SELECT sex FROM store2.kt_order_product WHERE id = ?", {id}),
                 member_id == 0 ? "0" : f_member(member_id)->sex.to_text());
        QVERIFY(QRegularExpression{"^SP20[0-9]{14}$"}
                    .match(read("SELECT order_number FROM store2.kt_order_product WHERE id = ?", {id}))
                    .hasMatch());
        QCOMPARE(read("SELECT COUNT(*), SUM(product_money) FROM store2.kt_order_product_info WHERE order_id = ?", {id}),
                 "2|88.50");
        // The commission is stored with status 2, like the order it belongs to.
        QCOMPARE(read("SELECT employee_id, percent_money, status FROM store2.kt_order_product_percent "
                      "WHERE order_id = ?",
                      {id}),
                 "3|5.00|2");
    }

    void stores_nothing_without_goods() {
        const auto before = read(last_order);
        fill_page(0);
        messages_.answer({2});
        user::click(page().cb_gd);
        // Only the question appears: after answer 2 nothing is checked or stored.
        QCOMPARE(messages_.take(), QStringList{"确定挂单操作吗 !"});
        while (page().dw_syjz_1.row_count() > 0) page().dw_syjz_1.delete_row(1);
        user::click(page().cb_gd);
        // The empty cart is noticed only after the question has been agreed to.
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "请录入单据后再挂单 ..."}));
        QVERIFY(page().sle_sp_find.has_focus());
        QCOMPARE(read(last_order), before);
    }

    /// A resumed order stays what it was: its number, its employee, its member and its rows.
    void keeps_a_resumed_order() {
        fill_page(5);
        page().sle_youhui.set_text("8.5");
        user::click(page().cb_gd);
        const auto id = read(last_order);
        const QString whose =
            "SELECT id, order_number, employee_id, member_id, createtime FROM store2.kt_order_product "
            "WHERE id = ?";
        const auto before = read(whose, {id});
        const auto number = before.section('|', 1, 1);
        // An order is resumed by its id and its number together, both taken from the stored row.
        const auto resume = [&] { return page().resume({host::number(id), number}); };

        // Another employee resumes the order, to show that storing it again keeps employee 2 on
        // it.
        li_employee_id = 1;
        QVERIFY(resume());
        // The discount comes back with the order: 88.50 less 8.50 leaves 80.00.
        QCOMPARE(page().st_zt.text() + page().sle_youhui.text() + '|' + page().em_jine.text(), "会员模式8.50|80.00");
        QCOMPARE(page().dw_hyxx.item_number(1, u"id"), 5);
        QVERIFY(page().dw_sy_tc.visible());
        sale_page::click_line(1, "p_del");
        page().dw_sy_tc.delete_row(1);
        add_line({.id = 3, .buy_price = 4, .product_name = "梳子", .product_type = 1}, 10);
        user::click(page().cb_gd);
        // Set back before the comparisons, since a failing one would leave the test here and later
        // tests expect employee 2.
        li_employee_id = 2;
        QCOMPARE(read(whose, {id}), before);
        // The newest id is unchanged, so the order was updated and not added a second time.
        QCOMPARE(read(last_order), id);
        // 28.50 and 10 make 38.50: the discount of 8.50 no longer counts after the cart was
        // changed.
        QCOMPARE(read("SELECT order_name, pay_money FROM store2.kt_order_product WHERE id = ?", {id}),
                 "护理等多个商品|38.50");
        // The stored lines are replaced by those of the cart, so the deleted product is gone.
        QCOMPARE(read("SELECT product_name FROM store2.kt_order_product_info WHERE order_id = ? ORDER BY id", {id}),
                 "护理|梳子");
        QCOMPARE(read("SELECT COUNT(*) FROM store2.kt_order_product_percent WHERE order_id = ?", {id}), "0");
        // Drops the messages of the two successful rounds, so that the next check sees only its
        // own.
        messages_.take();

        // Another till takes the payment for the order meanwhile.
        QVERIFY(resume());
        // Status 1 means paid. It is set after the resume, so the page still holds the order as a
        // waiting one.
        sqlca2.execute("UPDATE store2.kt_order_product SET order_status = 1 WHERE id = ?", {id});
        sqlca2.commit();
        page().sle_youhui.set_text("1");
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单失败，该挂单已在别处结账或删除 ..."}));
        // The refused attempt, with its discount of 1, has changed nothing in the paid order.
        QCOMPARE(read("SELECT pay_money FROM store2.kt_order_product WHERE id = ?", {id}), "38.50");
        // An order that no longer waits can't be resumed, and the cart stays empty.
        QVERIFY(!resume());
        QCOMPARE(page().dw_syjz_1.row_count(), 0);
    }

    void gives_a_resumed_order_to_a_member() {
        fill_page(0);
        user::click(page().cb_gd);
        const auto id = read(last_order);
        const auto number = read("SELECT order_number FROM store2.kt_order_product WHERE id = ?", {id});
        QVERIFY(page().resume({host::number(id), number}));
        user::click(page().cbx_sk);  // unticked: no customer
        // A resumed order needs a customer just like a new one, so this attempt is refused.
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ...", "确定挂单操作吗 !",
                                                "请选择【会员】消费还是【散客】消费 ..."}));
        QVERIFY(page().customer.take(5));
        messages_.take();  // the question about prices that are not the listed ones
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ..."}));
        // The order keeps its id and has moved from the walk-in customer to member 5.
        QCOMPARE(read("SELECT member_id FROM store2.kt_order_product WHERE id = ?", {id}), "5");
    }

    /// An order that was resumed by mistake and emptied is not replaced by the next sale.
    void an_emptied_order_waits_on() {
        sale_page::serve("V000002");
        sale_page::enter_code("M001");
        user::click(page().cb_gd);
        const auto id = read(last_order);
        const QString stored =
            "SELECT o.order_number, o.order_status, o.member_id, o.pay_money, i.product_price "
            "FROM store2.kt_order_product o JOIN store2.kt_order_product_info i ON i.order_id = o.id WHERE o.id = ?";
        const auto before = read(stored, {id});
        const auto take_up = [&] { return page().resume({host::number(id), before.section('|', 0, 0)}); };

        QVERIFY(take_up());
        // Answer 2 to the question about the emptied order lets go of it: the page forgets the
        // customer, and the next sale becomes an order of its own.
        messages_.answer({2});
        sale_page::click_line(1, "p_del");
        QVERIFY(!page().customer.served() && page().sle_member.has_focus());
        sale_page::serve("");
        sale_page::enter_code("M001");
        user::click(page().cb_gd);
        QVERIFY(read(last_order) != id);
        // The order in the database still has its goods, since emptying the cart stored nothing.
        QCOMPARE(read(stored, {id}), before);

        // The emptied order can be filled again, also for another customer, who has other prices.
        QVERIFY(take_up());
        // Answer 1 keeps the order in hand. The customer stays too, but the member box is open
        // again for a change.
        messages_.answer({1});
        sale_page::click_line(1, "p_del");
        QVERIFY(page().customer.served() && page().sle_member.enabled());
        sale_page::enter_code("M001");
        user::click(page().cb_gd);
        QVERIFY(take_up());
        user::click(page().sle_member);
        user::type("5179");  // no customer until the search is done
        user::click(page().cb_gd);
        // Typing alone has already put the old member aside, so storing is refused instead of
        // crediting the order to him.
        QVERIFY(page().sle_member.has_focus());
        user::click(page().cbx_sk);
        user::click(page().cb_gd);
        const auto prices = read("SELECT retail_price, member_price FROM store2.kt_product WHERE bar_code = 'M001'");
        // The product must have two different prices, or the checks below could not show which one
        // was used.
        QVERIFY(prices.section('|', 0, 0) != prices.section('|', 1, 1));
        QCOMPARE(before.section('|', 4), prices.section('|', 1));
        // The change to a walk-in customer has priced the cart again: member 0, with the retail
        // price both as the amount due and on the line.
        QCOMPARE(read(stored, {id}).section('|', 2),
                 "0|" + prices.section('|', 0, 0) + '|' + prices.section('|', 0, 0));
        const QString emptied = "挂单的商品已全部删除，继续修改该挂单吗 !", sure = "确定挂单操作吗 !",
                      done = "挂单成功 ...";
        QCOMPARE(messages_.take(), (QStringList{sure, done, emptied, sure, done, emptied, sure, done, sure,
                                                "请选择【会员】消费还是【散客】消费 ...", sure, done}));
    }

    void loses_only_commissions() {
        fill_page(0);
        // An amount this large makes storing the commission fail. The order must be stored
        // nevertheless, with the failure reported before the success.
        page().dw_sy_tc.set_item(1, u"percent_money", 99999999999);
        user::click(page().cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "员工提成保存失败 ...", "挂单成功 ..."}));
    }

private:
    message_recorder messages_;
    // Optional, so that the till is set up in initTestCase() and taken down in cleanupTestCase(),
    // not with the test object itself.
    std::optional<till> till_;
};

QTEST_MAIN(test_desk)
#include "test_desk.moc"
