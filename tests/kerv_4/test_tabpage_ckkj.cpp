/*
 * Plays a cashier who takes uses off a member's cards, and checks the lists on the page, the
 * messages and the booked rows. A use moves from the list of cards to the list of lines, may earn
 * employees a commission, and reaches the database only when cb_ckkj is clicked or confirmed by
 * keyboard. init() gives member 5 the same five cards before each test, so the expected counts
 * start from C 3, B 5 and A 2. Other tests break the connection or change rows behind the page's
 * back, and then check what the page keeps, drops or refuses.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

namespace {

tabpage_ckkj& page() {
    return desk::pages().tabpage_ckkj;
}

// Needs no further key: the tests expect the member's cards right after it. The number stays in
// the field when the reading fails, so a Return can try again.
void serve(const QString& member) {
    user::enter(page().sle_ckkj_member, member);
}

// Takes one use by a double click in the middle of a row. The heading is 104 high and a row 112,
// so row 1 is hit at 160 and row 3 at 384. This holds only while the list is not scrolled.
void take_use(long row) {
    const auto& cards = page().dw_ckkj_02;
    user::double_click(cards, 100, 104 + static_cast<int>(row) * 112 - 56);
}

/// The columns of a list, row by row.
QString shown(const host::data_store& list, std::initializer_list<const char16_t*> columns) {
    QStringList rows;
    for (long row = 1; row <= list.row_count(); ++row) {
        QStringList items;
        for (const auto* column : columns) items += list.item_text(row, column);
        rows += items.join(' ');
    }
    return rows.join(", ");
}
QString cards() {
    return shown(page().dw_ckkj_02, {u"card_name", u"surplus_count"});
}
QString lines() {
    return shown(page().dw_ckkj_01, {u"card_name", u"count", u"order_money", u"surplus_count"});
}

}  // namespace

class test_tabpage_ckkj : public QObject {
    Q_OBJECT

private slots:
    // The optionals put off the till and the books until the test starts, in this order.
    // cleanupTestCase() ends the till while the books still exist; the order of the members alone
    // would destroy the books first.
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        desk::open();
        desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
    }
    void cleanupTestCase() { till_.reset(); }
    void init() {
        // Two cards for one service, one of them from another shop and expired; a used-up card, and a blocked one.
        books_->run("DELETE FROM store.kt_member_card WHERE member_id = 5");
        // Cards 9001 to 9003 must be offered in this order, whatever their shop or expiry date;
        // 9004 has no uses left and 9005 has another status, so neither may appear.
        books_->run(
            "INSERT INTO store.kt_member_card (id, company_id, store_id, member_id, product_id, all_count, "
            "surplus_count, use_count, card_name, card_money, card_status, expire_time) VALUES "
            "(9001, 1, 1, 5, 1, 3, 3, 0, 'C', 30, 1, '2099-12-29'), (9002, 1, 2, 5, 1, 9, 5, 4, 'B', 31, 1, "
            "'2020-01-01'),"
            "(9003, 1, 1, 5, 4, 2, 2, 0, 'A', 50, 1, '2099-12-29'), (9004, 1, 1, 5, 2, 2, 0, 2, 'X', 1, 1, "
            "'2099-12-29'),"
            "(9005, 1, 1, 5, 2, 2, 2, 0, 'X', 1, 2, '2099-12-29')");
        // Some tests leave lines behind, so each one begins with a new customer.
        // works_by_keyboard() types without choosing a field and relies on the focus this leaves.
        user::click(host::the<w_index_syqt>()->st_new);
    }
    // A message that a test did not take itself makes it fail here.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void takes_uses_of_cards() {
        serve("18628692784");
        QCOMPARE(cards(), "C 3, B 5, A 2");
        QVERIFY(page().dw_ckkj_hyxx.visible());
        for (const long row : {3, 1, 2}) take_use(row);
        user::click(page().dw_ckkj_01, 100, 50);  // a click on the heading, which must not sort
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 2, "p_ygtc"); }, "何静怡");
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 1, "p_ygtc"); }, "周子豪");
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 1, "p_ygtc"); }, "周子豪", "7.5");
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 3, "p_ygtc"); }, "周子豪");
        // The fourth commission is the one for B, so three are left to be booked.
        desk::click_row(page().dw_ckkj_tc, 4, "p_del");
        // A has one use left after the first round. The first of these clicks takes it, the second
        // is refused with the message, and the third adds a second use to the line of C.
        for (const long row : {3, 3, 1}) take_use(row);
        QCOMPARE(messages_.take(), QStringList{"该服务次卡数量为 0 ，不能继续扣减 ..."});
        QCOMPARE(cards(), "C 1, B 4, A 0");
        QCOMPARE(lines(), "A 2 100.00 0, C 2 60.00 1, B 1 31.00 4");
        // A use that is confirmed after midnight is booked on the new day.
        host::set_clock([] { return QDateTime::currentDateTime().addDays(1); });
        user::click(page().cb_ckkj);
        host::set_clock({});
        QCOMPARE(messages_.take(), QStringList{"扣减成功 ..."});
        QVERIFY(!page().unsaved() && !page().dw_ckkj_02.visible() && !page().dw_ckkj_tc.visible());

        const auto use = books_->read("SELECT MAX(id) FROM store2.kt_order_consume_card");
        const auto rows = [&](const char* table, const char* key) { return books_->rows(table, key, use); };
        QCOMPARE(rows("store2.kt_order_consume_card", "id"), "key 1 1 17 5 2 number 191.00 A等 99 5 1  now now");
        const auto details =
            "SELECT card_name, count, card_id, product_id, card_money, order_money, surplus_count, "
            "total_count FROM store2.kt_order_consume_card_detail WHERE order_id = ? ORDER BY id";
        QCOMPARE(books_->read(details, {use}),
                 "A 2 9003 4 50.00 100.00 0 2 C 2 9001 1 30.00 60.00 1 3 B 1 9002 1 31.00 31.00 4 9");
        // C earns a fixed 15 for each of its 2 uses, 30.00. A earns 20 percent of 100.00, 20.00,
        // while the typed 7.50 stays although its row carries the 20 as well.
        const auto percents =
            "SELECT employee_id, percent_money, consume_name, company_id, store_id, member_id, "
            "product_id, consume_money, consume_number, percent_point, percent_status "
            "FROM store2.kt_order_consume_card_percent WHERE order_id = ? ORDER BY id";
        // A fixed amount for each use, a percentage, and a typed amount; uses that were added later count, too.
        QCOMPARE(books_->read(percents, {use}),
                 "7 30.00 C 1 1 5 1 60.00 2 0 1 3 20.00 A 1 1 5 4 100.00 2 20 1 3 7.50 A 1 1 5 4 100.00 2 20 1");
        QCOMPARE(stored(), "1 2 4 5 0 2");
        // The use of a card counts as a visit.
        QCOMPARE(
            books_->read("SELECT COUNT(DISTINCT time) FROM (SELECT last_consume time FROM store.kt_member "
                         "WHERE id = 5 UNION ALL SELECT editor_time FROM store2.kt_order_consume_card WHERE id = ? "
                         "UNION ALL SELECT createtime FROM store2.kt_order_consume_card_percent "
                         "WHERE order_id = ?) booked",
                         {use, use}),
            "1");
    }

    /// Without a mouse, from one customer to the next. An Enter takes a use and the next one confirms it.
    void works_by_keyboard() {
        // The second round goes on from what the first has stored: C falls from 3 to 2, then by
        // two uses to 0. It types at once, so the focus must be back in the search field after a
        // confirmation.
        for (const auto& [more, left] : {std::pair{0, "2 1 5 4 2 0"}, {1, "0 3 5 4 2 0"}}) {
            user::enter("18628692784");
            user::press(Qt::Key_Return);
            for (int use = 0; use < more; ++use) {
                user::press(Qt::Key_Backtab);
                user::press(Qt::Key_Return);
            }
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"扣减成功 ..."});
            QCOMPARE(stored(), left);
        }
    }

    void arrows_lead_back_to_the_cards() {
        serve("18628692784");
        // Each Return takes a use, and the arrow after it leads back to the cards. After Down the
        // next use is one of B, and after Up it is B again: 2 * 31 = 62.00.
        for (const auto key : {Qt::Key_Return, Qt::Key_Down, Qt::Key_Return, Qt::Key_Up, Qt::Key_Return})
            user::press(key);
        QCOMPARE(lines(), "C 1 30.00 2, B 2 62.00 3");
    }

    void chooses_again() {
        serve("18628692784");
        take_use(1);
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 1, "p_ygtc"); }, "周子豪");
        // Answers the first question with 2, which keeps the line; the second question lets it go.
        messages_.answer({2});
        desk::click_row(page().dw_ckkj_01, 1, "p_del");
        QCOMPARE(lines(), "C 1 30.00 2");
        desk::click_row(page().dw_ckkj_01, 1, "p_del");
        QCOMPARE(messages_.take(), (QStringList{"确定删除重新选择吗 !", "确定删除重新选择吗 !"}));
        QCOMPARE(lines() + cards(), "C 3, B 5, A 2");
        QCOMPARE(page().dw_ckkj_tc.row_count(), 0);
        user::click(page().cb_ckkj);
        QCOMPARE(messages_.take(), QStringList{"请选择需扣减的服务项目再操作 ..."});
        take_use(1);
        // Breaks the line at the next request and keeps it down until set_reachable(true).
        // Deleting reads the cards again, so both lists end up empty instead of showing old
        // counts, and a click on the list repeats the reading.
        till_->line.cut(1, cut_proxy::before, true);
        desk::click_row(page().dw_ckkj_01, 1, "p_del");
        till_->line.set_reachable(true);
        QCOMPARE(messages_.take(), QStringList{"确定删除重新选择吗 !"});
        QCOMPARE(lines() + cards(), "");
        user::click(page().dw_ckkj_02, 500, 500);
        QCOMPARE(cards(), "C 3, B 5, A 2");
    }

    void refuses_who_has_no_cards() {
        books_->run("UPDATE store.kt_member_card SET surplus_count = 0 WHERE member_id = 5");
        serve("18628692784");
        QCOMPARE(messages_.take(), QStringList{"该会员无剩余次卡..."});
        QVERIFY(page().sle_ckkj_member.has_focus() && page().dw_ckkj_hyxx.row_count() == 0);
    }

    /// One read after the other fails: the search, the member, the cards.
    void serves_nobody_in_part() {
        const QString member = "会员资料读取失败，请稍后重试 ...", cards_of_member = "次卡资料读取失败，请稍后重试 ...";
        // Round by round the cut moves one request further, so each of the three reads fails once
        // after the ones before it have succeeded.
        for (int read = 1; const auto& message : {member, member, cards_of_member}) {
            till_->line.cut(read++, cut_proxy::before, true);
            serve("18628692784");
            till_->line.set_reachable(true);
            QCOMPARE(messages_.take(), QStringList{message});
            QVERIFY(!page().customer.served() && page().dw_ckkj_hyxx.row_count() == 0);
            QVERIFY(!page().dw_ckkj_02.visible() && page().sle_ckkj_member.has_focus());
            // The connection has to work again before the next round counts its requests.
            QVERIFY(sqlca.select("SELECT 1"));
        }
        user::press(Qt::Key_Return);
        QCOMPARE(cards(), "C 3, B 5, A 2");
    }

    /// The card was used at another till meanwhile.
    void takes_no_use_twice() {
        serve("18628692784");
        take_use(3);
        take_use(1);
        books_->run("UPDATE store.kt_member_card SET surplus_count = 1, use_count = 1 WHERE id = 9003");
        // Forgets the changes made so far, so that the next call reports only what the click has
        // booked.
        books_->changes();
        user::click(page().cb_ckkj);
        QCOMPARE(messages_.take(), QStringList{"扣减失败，该会员的次卡已在别处使用，请删除后重新选择 ..."});
        QCOMPARE(books_->changes(), QStringList{});
        // Deleting one line gives up the whole choice: C keeps its 3 uses in the end although a
        // use of it had been taken, and A loses the one it had left.
        desk::click_row(page().dw_ckkj_01, 1, "p_del");
        take_use(3);
        user::click(page().cb_ckkj);
        QCOMPARE(messages_.take(), (QStringList{"确定删除重新选择吗 !", "扣减成功 ..."}));
        QCOMPARE(stored(), "3 0 5 4 0 2");
    }

    /// The next customer's document would hold these uses otherwise, and no card would lose them.
    void drops_the_uses_of_a_deleted_member() {
        const auto come_back = [] {
            host::the<w_navi>()->set_focus();
            host::the<w_index_syqt>()->set_focus();
        };
        serve("18628692784");
        take_use(1);
        desk::credit<w_syqt_tc_ckkj>([] { desk::click_row(page().dw_ckkj_01, 1, "p_ygtc"); }, "周子豪");
        // A member who cannot be read is not a deleted one, so the uses and the commission have to
        // stay.
        till_->line.set_reachable(false);
        come_back();
        till_->line.set_reachable(true);
        QCOMPARE(messages_.take(), QStringList{"会员资料读取失败，请稍后重试 ..."});
        QCOMPARE(lines(), "C 1 30.00 2");
        QCOMPARE(page().dw_ckkj_tc.row_count(), 1);

        books_->run("UPDATE store.kt_member SET delete_time = '1700000000' WHERE id = 5");
        come_back();
        // Restored before the checks, because a failed check leaves the test at once and the other
        // tests need this member.
        books_->run("UPDATE store.kt_member SET delete_time = NULL WHERE id = 5");
        QCOMPARE(messages_.take(), QStringList{"该会员已在别处删除，请重新选择 ..."});
        QVERIFY(!page().unsaved() && page().dw_ckkj_tc.row_count() == 0 && !page().dw_ckkj_tc.visible());
        user::click(page().cb_ckkj);
        QCOMPARE(messages_.take(), QStringList{"请选择需扣减的服务项目再操作 ..."});
        QVERIFY(page().sle_ckkj_member.has_focus());
    }

private:
    /// The uses left and the uses taken of each valid card.
    QString stored() {
        return books_->read(
            "SELECT surplus_count, use_count FROM store.kt_member_card WHERE id BETWEEN 9001 AND 9003 "
            "ORDER BY id");
    }

    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_tabpage_ckkj)
#include "test_tabpage_ckkj.moc"
