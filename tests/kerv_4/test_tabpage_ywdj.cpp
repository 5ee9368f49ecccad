/*
 * Checks the page that lists a shop's sales, recharges and card uses by comparing its rows and
 * totals with a view that the test adds to the database. The page is opened once and shows the
 * last year; init() lifts the filters before each test, and a test that changes the days has to
 * search for the year again at its end. The last two tests change states and numbers of documents
 * for good, so tests that rely on the old ones have to run before them.
 */
#include <QtTest>

#include "host/printing/printers.h"
#include "host/value/text.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/desk/m_djgl.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "tests/support/printed_text.h"
#include "tests/support/till.h"

namespace {

tabpage_ywdj& documents() {
    return desk::pages().tabpage_ywdj;
}
kdr_u_dw& list() {
    return documents().dw_djgl_br;
}
// Both days are set before the click, so the list is read once for the complete range.
void search(QDate from, QDate to) {
    documents().uo_rq_1.of_setdate(from);
    documents().uo_rq_2.of_setdate(to);
    user::click(documents().cb_5);
}
// An empty text is allowed and leads back to all members.
void look_for(const QString& member) {
    user::click(documents().sle_djgl_member);
    user::paste(member);
    user::press(Qt::Key_Return);
}
// As text, because the counts are compared with what books_.read() returns.
QString counted() {
    return QString::number(list().row_count());
}

}  // namespace

class test_tabpage_ywdj : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // A view of all documents of this shop, to compare the list with.
        const QString mine = " WHERE company_id = 1 AND store_id = 1 ";
        // A suspended order that another program has deleted no longer counts as unpaid.
        books_.run(
            "UPDATE store2.kt_order_product SET delete_time = '1700000000' WHERE order_status = 2 AND store_id = 1 "
            "LIMIT 1");
        // The deleted order gets the state 3 and so falls out of both the paid and the unpaid
        // sums, while it still counts as a row. UNION ALL is needed because rows of different
        // tables may be alike, and UNION would merge them.
        books_.run(
            "CREATE VIEW store2.all_documents AS "
            "SELECT id, member_id, order_number, IF(delete_time IS NULL, order_status, 3) order_status, "
            "order_money - reduce_money - coupon_money money "
            "FROM store2.kt_order_product" +
            mine +
            "UNION ALL SELECT id, member_id, order_number, order_status, pay_money FROM store2.kt_order_recharge" +
            mine +
            "UNION ALL SELECT id, member_id, order_number, order_status, order_money "
            "FROM store2.kt_order_consume_card" +
            mine);
        // The page is opened after the change above, so its first read already includes it.
        desk::open();
        desk::turn_to(&w_index_syqt::pages::tabpage_ywdj);
        search(QDate::currentDate().addYears(-1), QDate::currentDate());
    }
    void init() { user::click(documents().rb_1); }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void lists_any_days() {
        const QString year = counted();
        // All documents lie within the last year, so a range of a hundred years mustn't list more,
        // or fail.
        search({2000, 1, 1}, {2099, 12, 31});
        QCOMPARE(counted(), year);
        search(QDate::currentDate().addYears(-1), QDate::currentDate());
        QCOMPARE(counted(), year);
    }

    void lists_a_year() {
        // What was paid, what is still to be paid, and what was taken from cards that had been paid for.
        const auto sum = [](const char* name) { return ' ' + list().evaluate(name, 0).to_text(); };
        QCOMPARE(counted() + sum("compute_2") + sum("compute_3") + sum("compute_4"),
                 books_.read("SELECT COUNT(*), SUM(IF(order_status = 1 AND NOT used, money, 0)), "
                             "SUM(IF(order_status = 2, money, 0)), SUM(IF(used, money, 0)) "
                             "FROM (SELECT *, order_number LIKE 'CK%' used FROM store2.all_documents) d"));
        // Rows and totals have to come from one statement. A read for each kind or each member
        // would show up here.
        const auto before = host::transaction::round_trips();
        user::click(documents().cb_5);
        QCOMPARE(host::transaction::round_trips() - before, 1);
    }

    void is_up_to_date_when_it_comes_up() {
        // The row is added while another page is in front, so it can appear just if turning back
        // reads the list again. The createtime '0' marks it for the deletion below.
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        books_.run(
            "INSERT INTO store2.kt_order_recharge (company_id, store_id, member_id, order_number, editor_time, "
            "createtime) "
            "SELECT 1, 1, id, 'CZ1', ?, '0' FROM store.kt_member WHERE phone = '13658905794'",
            {f_today()});
        desk::turn_to(&w_index_syqt::pages::tabpage_ywdj);
        look_for(books_.read("SELECT card_number FROM store.kt_member WHERE phone = '13658905794'"));
        QVERIFY(list().find("order_number = 'CZ1'", 1, list().row_count()) > 0);
        books_.run("DELETE FROM store2.kt_order_recharge WHERE createtime = '0'");

        // A new customer begins with today and without sorting.
        search(QDate::currentDate().addYears(-1), QDate::currentDate().addDays(-1));
        // A click on the heading sorts by this column.
        user::click(list(), 2000, 50);
        QCOMPARE(list().property("datawindow.table.sort"), "pay_money A");
        documents().uo_rq_1.set_focus();
        // An unfinished entry: the new customer has to discard it along with the chosen days.
        user::type("12-1");
        user::click(host::the<w_index_syqt>()->st_new);
        for (auto* picker : {&documents().uo_rq_1, &documents().uo_rq_2})
            QCOMPARE(picker->of_getdate().date(), QDate::currentDate());
        QCOMPARE(list().property("datawindow.table.sort"), "?");
        search(QDate::currentDate().addYears(-1), QDate::currentDate());
    }

    void lists_the_days_that_it_shows() {
        const auto year = counted();
        // The new days are set but not read yet. Searching for a member and showing all both have
        // to use the days that are shown, for which there is nothing.
        documents().uo_rq_1.of_setdate(QDate{2020, 1, 1});
        documents().uo_rq_2.of_setdate(QDate{2020, 1, 1});
        look_for("13658905794");
        QCOMPARE(counted(), "0");
        user::click(documents().rb_1);
        QCOMPARE(counted(), "0");
        // A day that is chosen or typed is read at once.
        documents().uo_rq_2.set_focus();
        // Eight digits complete the day, and the list is read without Enter.
        user::type(QDate::currentDate().toString(u"yyyyMMdd"));
        QCOMPARE(counted(), year);
        // Reads the empty day first, so that the full count after Return can't be left over from
        // before. Return reads the list although no digit was typed.
        documents().uo_rq_2.of_setdate(QDate{2020, 1, 1});
        user::click(documents().rb_1);
        documents().uo_rq_2.of_setdate(QDate::currentDate());
        documents().uo_rq_2.set_focus();
        user::press(Qt::Key_Return);
        QCOMPARE(counted(), year);
        search(QDate::currentDate().addYears(-1), QDate::currentDate());
    }

    /// The page was open over midnight.
    void a_typed_day_leaves_the_other_one_as_it_is_shown() {
        // A failed comparison leaves the test at once, so the guard has to restore the clock for
        // the tests that follow.
        const auto real_clock = qScopeGuard([] { host::set_clock({}); });
        user::click(host::the<w_index_syqt>()->st_new);
        // Taken before the clock is moved: "before" is the day that both fields show, "now" is the
        // day after.
        const QDate before = host::today(), now = before.addDays(1);
        host::set_clock([] { return QDateTime::currentDateTime().addDays(1); });
        documents().uo_rq_2.set_focus();
        user::type(now.toString(u"yyyyMMdd"));
        QCOMPARE(documents().uo_rq_1.of_getdate().date(), before);
        QCOMPARE(documents().uo_rq_2.of_getdate().date(), now);
        host::set_clock({});
        search(before.addYears(-1), before);
    }

    void lists_whole_days() {
        const QDate day{2020, 2, 29};
        // The last second before the day, its first, its last, and the first one after it. Just
        // the two in the middle belong to 29 February.
        for (const char* time :
             {"2020-02-28 23:59:59", "2020-02-29 00:00:00", "2020-02-29 23:59:59", "2020-03-01 00:00:00"})
            books_.run(
                "INSERT INTO store2.kt_order_recharge (company_id, store_id, order_number, editor_time, createtime) "
                "VALUES (1, 1, ?, UNIX_TIMESTAMP(?), '0')",
                {QString{time}, QString{time}});
        search(day, day);
        QCOMPARE(list().row_count(), 2);
        // A range that ends before it begins lists nothing and gives no message.
        search(day.addDays(1), day);
        QCOMPARE(list().row_count(), 0);
        books_.run("DELETE FROM store2.kt_order_recharge WHERE createtime = '0'");
        search(QDate::currentDate().addYears(-1), QDate::currentDate());
    }

    void filters_by_kind_or_state() {
        // The menu hands its filter to this function, which applies it to the list directly, so
        // each item is tested without opening the menu.
        m_djgl views{[](const QString& filter, const QString&) {
            list().set_filter(filter);
            list().filter();
        }};
        const auto expected = [&](const QString& where) {
            return books_.read("SELECT COUNT(*) FROM store2.all_documents WHERE " + where);
        };
        // The last item stays in force after the loop, and the lines below expect it: reading the
        // list again with cb_5 keeps the filter for state 2, and rb_1 lifts it.
        for (const auto& [item, where] : {std::pair{&views.m_0, "order_number LIKE 'SP%'"},
                                          {&views.m_recharges, "order_number LIKE 'CZ%'"},
                                          {&views.m_1, "order_number LIKE 'CK%'"},
                                          {&views.m_2, "order_number LIKE 'DH%'"},
                                          {&views.m_4, "order_status = 1"},
                                          {&views.m_6, "order_status = 4"},
                                          {&views.m_5, "order_status = 2"}}) {
            item->clicked();
            QCOMPARE(counted(), expected(where));
        }
        user::click(documents().cb_5);
        QCOMPARE(counted(), expected("order_status = 2"));
        user::click(documents().rb_1);
        QCOMPARE(counted(), expected("TRUE"));
        QVERIFY(documents().rb_1.checked());
    }

    void narrows_to_a_member() {
        const auto all = counted();
        // Quotes, a wildcard and a piece of SQL are searched for as plain text and find nobody.
        // The empty text lists all.
        for (const char* text : {"'", "%", "\"~'", "' or 1=1 --", ""}) {
            look_for(text);
            QCOMPARE(counted(), *text ? "0" : all);
            QVERIFY(!documents().dw_djgl_member_find.visible());
        }
        look_for("13658905794");
        QCOMPARE(counted(), books_.read("SELECT COUNT(*) FROM store2.all_documents WHERE member_id = "
                                        "(SELECT id FROM store.kt_member WHERE phone = '13658905794')"));
        QVERIFY(list().has_focus());
        // The search box keeps the member whose documents are shown, until all or others are.
        QCOMPARE(documents().sle_djgl_member.text(), "13658905794");
        const auto his = counted();
        user::click(documents().cb_5);
        QCOMPARE(counted(), his);
        user::click(documents().rb_1);
        QCOMPARE(counted() + documents().sle_djgl_member.text(), all);
        // The text was typed without Enter, so cb_5 has to look up the member as well as read the
        // list.
        user::type_into(documents().sle_djgl_member, "13658905794");
        user::click(documents().cb_5);
        QCOMPARE(counted(), his);

        // Several phones contain 136, so the list of members opens and takes the keyboard. Its
        // rows are walked until the wanted phone is current, and Return takes that one.
        look_for("136");
        auto& found = documents().dw_djgl_member_find;
        QVERIFY(found.visible() && found.row_count() > 1);
        QVERIFY(found.has_focus());
        while (found.item_text(found.row(), u"phone") != "13658905794") user::press(Qt::Key_Down);
        user::press(Qt::Key_Return);
        QVERIFY(list().row_count() > 0);
        QCOMPARE(list().item_text(1, u"member_name"),
                 books_.read("SELECT username FROM store.kt_member WHERE phone = '13658905794'"));
        QVERIFY(!found.visible());
    }

    /// Sales, recharges and card uses are each numbered from 1: the id alone doesn't identify a document.
    void keeps_the_marked_document() {
        // The nearest condition that shows the problem: a row above this one has the same id. A
        // value below 1 means that there is none.
        const auto twin = [](long row) { return list().find("id = " + list().item_text(row, u"id"), 1, row - 1); };
        // Goes up from the last row to one with such a twin. If the page looked for the id alone,
        // it would mark the twin further up after the next read.
        long row = list().row_count();
        while (twin(row) < 1) --row;
        list().scroll_to_row(row);
        const auto marked = list().item_text(row, u"order_number");
        user::click(documents().cb_5);
        QCOMPARE(list().item_text(list().row(), u"order_number"), marked);
        documents().come_back();
        QCOMPARE(list().item_text(list().row(), u"order_number"), marked);
    }

    /// The list counts returned documents as 0; the details show the original amounts.
    void shows_what_was_taken_back() {
        const QString last = " ORDER BY id DESC LIMIT 1";
        // Sets round amounts that can be checked by eye: 1000 paid and 100 given make an arrival
        // of 1100 in the details.
        books_.run(
            "UPDATE store2.kt_order_recharge SET order_status = 4, recharge_money = 1000, pay_money = 1000, "
            "give_money = 100 WHERE store_id = 1" +
            last);
        books_.run("UPDATE store2.kt_order_product SET order_status = 4 WHERE store_id = 1 AND use_balance > 0" + last);
        user::click(documents().cb_5);
        const auto details = [](const QString& kind, const std::initializer_list<const char*> labels) {
            // Finds the returned document of this kind by the first two letters of its number,
            // which works as long as the numbers haven't been changed.
            const long row =
                list().find("order_status = 4 and left(order_number, 2) = '" + kind + "'", 1, list().row_count());
            // Calls the handler itself with the row, so the place of the row on the screen doesn't
            // matter.
            documents().dw_djgl_br.doubleclicked(0, 0, row, {});
            QString shown;
            for (const QString label : labels) shown += documents().dw_djgl_br2.property(label + ".text");
            return shown;
        };
        QCOMPARE(details("CZ", {"order_type", "recharge_money", "give_money", "arrive_money"}),
                 "充值单据（已退单）充值金额：  1000.00赠送金额：  100.00充值合计：  1100.00");
        QTemporaryFile paper;
        QVERIFY(paper.open());
        host::print_to_file(paper.fileName(), 58);
        user::click(list(), 1000, 150);
        list().set_row(list().find("order_status = 4", 1, list().row_count()));
        user::click(documents().cb_6);
        // A copy of a returned document has to be marked as such at its very start, so that it
        // can't pass for a valid receipt.
        QVERIFY(printed_text(paper.fileName()).startsWith("【已退单】"));
        host::print_to_file({});
        QCOMPARE(details("SP", {"use_balance", "pay_money"}), "余额扣款：  0.00实付金额：  0.00");
    }

    void shows_and_prints_each_kind() {
        // Other programs have numbers of their own.
        for (const QString table : {"product", "recharge", "consume_card"})
            books_.run("UPDATE store2.kt_order_" + table + " SET order_number = CONCAT('WX', order_number)");
        user::click(documents().cb_5);
        const QTemporaryDir folder;
        for (const auto& [kind, name] :
             {std::pair{"SP", "收银单据"}, {"CZ", "充值单据"}, {"CK", "次卡单据"}, {"DH", "积分兑换"}}) {
            const long row = list().find(QString{"kind = '%1' and member_id > 0 and order_status = 1"}.arg(kind), 1,
                                         list().row_count());
            const QString number = list().item_text(row, u"order_number");
            documents().dw_djgl_br.doubleclicked(0, 0, row, {});
            auto& pane = documents().dw_djgl_br2;
            QVERIFY(pane.visible());
            QCOMPARE(list().row(), row);  // the one that is printed again
            QCOMPARE(pane.property("order_type.text"), name);
            QCOMPARE(pane.property("order_number.text"), "消费单号：  " + number);
            // A label without its value would end with the space that follows the colon.
            QVERIFY(!pane.property("member_name.text").endsWith(' '));

            // Named after the document, so each kind prints to a file of its own and one file
            // can't stand in for another.
            const QString file = folder.filePath(number);
            host::print_to_file(file, 58);
            user::click(documents().cb_6);
            // The second argument names the kind in the failure, which the loop would otherwise
            // hide.
            QVERIFY2(QFile::exists(file), kind);
            // The details close when another document becomes current.
            list().scroll_to_row(row == 1 ? 2 : 1);
            QVERIFY(!pane.visible());
        }
        // Opens the details once more, to show that a search without any result closes them, too.
        documents().dw_djgl_br.doubleclicked(0, 0, list().row(), {});
        QVERIFY(documents().dw_djgl_br2.visible());
        look_for("nobody");
        QVERIFY(!documents().dw_djgl_br2.visible());
        host::print_to_file({});
    }

private:
    // Members are built in this order and destroyed in reverse, so the till is there before the
    // other two and outlasts them.
    till till_;
    books books_;
    message_recorder messages_;
};

QTEST_MAIN(test_tabpage_ywdj)
#include "test_tabpage_ywdj.moc"
