/*
 * Recharges a member's account with 200 and a gift of 50, credits a commission, and hands the
 * steps to stores_once with the names of four tables. The amounts and the commission are entered
 * on the page before the payment dialog is opened.
 */
#include <QtTest>

#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "tests/support/desk.h"
#include "tests/support/interrupted_till.h"

class test_interrupted_recharge : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
        interrupted_till till;
        till.stores_once(
            [](const confirm& confirm) {
                auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
                insist_on_member(page.customer, page.sle_cz, "18628692784");
                desk::type_into(page.em_cz_jine, "200");
                desk::type_into(page.em_zs_jine, "50");
                insist_on_commission(page.dw_cz_tc,
                                     [&] { desk::credit<w_syqt_tc_cz>([&] { user::click(page.cb_3); }, "周子豪"); });
                // The click opens the dialog and stays outside `confirm`; the Enter pressed inside
                // the dialog is the step that is confirmed.
                desk::work_in<w_syqt_cz>([&] { user::click(page.cb_cz_sk); },
                                         [&](auto&) { confirm([] { user::press(Qt::Key_Return); }); });
            },
            {"kt_member", "kt_member_score_record", "kt_order_recharge", "kt_order_recharge_percent"});
    }
};

QTEST_MAIN(test_interrupted_recharge)
#include "test_interrupted_recharge.moc"
