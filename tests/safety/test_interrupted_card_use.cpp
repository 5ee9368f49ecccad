/*
 * Books the use of a member's cards through stores_once, which gets the steps and the names of
 * four tables. The steps first reset the counts on the cards, so they can run again from the same
 * state, then fill in the page.
 */
#include <QtTest>

#include "kerv_4/settlement/w_syqt_tc_ckkj.h"
#include "tests/support/desk.h"
#include "tests/support/interrupted_till.h"

class test_interrupted_card_use : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
        interrupted_till till;
        // Removes whatever cards member 29 had, so that the two inserted next are the only ones.
        till.books.run("DELETE FROM store.kt_member_card WHERE member_id = 29");
        till.books.run(
            "INSERT INTO store.kt_member_card (company_id, member_id, product_id, card_name, card_money) "
            "VALUES (1, 29, 1, '剪发', 30), (1, 29, 2, '护理', 50)");
        till.stores_once(
            [&](const confirm& confirm) {
                // The cards are filled up before each run: a use also stores how many are left.
                till.books.run("UPDATE store.kt_member_card SET surplus_count = 9, use_count = 0 WHERE member_id = 29");
                till.books.changes();

                auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
                insist_on_member(page.customer, page.sle_ckkj_member, "V000029");
                for (const auto key :
                     {Qt::Key_Return, Qt::Key_Up, Qt::Key_Return, Qt::Key_Up, Qt::Key_Down, Qt::Key_Return})
                    user::press(key);
                // The commission is credited through row 1 of the list, so that row has to exist
                // by now.
                insist_on_commission(page.dw_ckkj_tc, [&] {
                    desk::credit<w_syqt_tc_ckkj>([&] { desk::click_row(page.dw_ckkj_01, 1, "p_ygtc"); }, "周子豪");
                });
                // Only the click that books the use goes through `confirm`; everything before it
                // is preparation.
                confirm([&] { user::click(page.cb_ckkj); });
            },
            {"kt_member_card", "kt_order_consume_card", "kt_order_consume_card_detail",
             "kt_order_consume_card_percent"});
    }
};

QTEST_MAIN(test_interrupted_card_use)
#include "test_interrupted_card_use.moc"
