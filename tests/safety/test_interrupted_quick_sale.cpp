/*
 * Makes a quick sale of 200 to a member, with a commission and a discount of 2.50, and hands the
 * steps to stores_once with the names of six tables. The page is filled in first; the payment
 * itself takes place in a dialog.
 */
#include <QtTest>

#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "tests/support/desk.h"
#include "tests/support/interrupted_till.h"

class test_interrupted_quick_sale : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
        interrupted_till till;
        till.stores_once(
            [](const confirm& confirm) {
                auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
                insist_on_member(page.customer, page.sle_kssy_member, "18628692784");
                desk::type_into(page.em_xf_jine, "200");
                insist_on_commission(page.dw_kssy_tc,
                                     [&] { desk::credit<w_syqt_tc_kssy>([&] { user::click(page.cb_1); }, "周子豪"); });
                desk::type_into(page.sle_kssy_youhui, "2.50");
                // The page counts as done only when it holds nothing unsaved, not as soon as the
                // dialog closes.
                insist([&] { return !page.unsaved(); },
                       [&] {
                           // `confirm` is passed on to pay(), because this click only opens the
                           // dialog in which the sale is completed.
                           desk::work_in<w_syqt_kssy>([&] { user::click(page.cb_kssy_sk); },
                                                      [&](auto& dialog) { pay(dialog, confirm); });
                       });
            },
            {"kt_member", "kt_member_coupon", "kt_member_score_record", "kt_order_product", "kt_order_product_info",
             "kt_order_product_percent"});
    }
};

QTEST_MAIN(test_interrupted_quick_sale)
#include "test_interrupted_quick_sale.moc"
