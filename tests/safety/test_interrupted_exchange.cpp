/*
 * Exchanges points for two goods and hands the steps to stores_once with the names of six tables.
 * Member and goods are entered first, and `confirm` wraps only the click that ends the exchange.
 */
#include <QtTest>

#include "tests/support/desk.h"
#include "tests/support/interrupted_till.h"

class test_interrupted_exchange : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
        interrupted_till till;
        till.stores_once(
            [](const confirm& confirm) {
                auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
                insist_on_member(page.customer, page.sle_jfdh_member, "18628692784");
                long lines = 0;
                for (const char* code : {"2100000076598", "M001"}) {
                    // Counted up before the code is entered: the list has to show 1 line after the
                    // first code and 2 after the second.
                    ++lines;
                    insist([&] { return page.dw_jfdh_01.row_count() == lines; },
                           [&] { user::enter(page.sle_sp_jfdh_find, code); });
                }
                confirm([&] { user::click(page.cb_jfdh_sk); });
            },
            {"kt_member", "kt_member_card", "kt_member_score_record", "kt_order_product", "kt_order_product_info",
             "kt_product_stock"});
    }
};

QTEST_MAIN(test_interrupted_exchange)
#include "test_interrupted_exchange.moc"
