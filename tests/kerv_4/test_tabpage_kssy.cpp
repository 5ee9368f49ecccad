/*
 * Sells for a typed amount, without picking products, to a member or to a walk-in customer, and
 * compares the checkout and the database rows with values worked out by hand. Customer, amount,
 * discount and credited employees are entered on the page; the dialog that its pay button opens
 * takes the payment. init() empties the page before each test, but the member's balance and coupon
 * are set up just once, and the first sale uses both.
 */
#include <QtTest>

#include "host/system/registry.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

using desk::type_into;

namespace {

tabpage_kssy& page() {
    return desk::pages().tabpage_kssy;
}

/// The text as the box shows it without the focus.
QString shown(const host::edit_mask& box) {
    // An empty box gives an empty text here instead of being formatted as a number.
    return box.text().isEmpty() ? "" : host::format(host::number(box.text()), box.mask());
}

// Opens the checkout from the page's button and hands the dialog to "work". A failing QCOMPARE in
// there leaves just the lambda, so a value can also be copied out and compared by the test itself.
void at_checkout(const std::function<void(w_syqt_kssy&)>& work) {
    desk::work_in<w_syqt_kssy>([] { user::click(page().cb_kssy_sk); }, work);
}

}  // namespace

class test_tabpage_kssy : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        books_->run("UPDATE store.kt_member SET sex = 2, stay_money = 500, total_pay = 0, use_money = 0 WHERE id = 5");
        books_->run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "VALUES (1, 5, 100, 15, '2099-12-29')");
        desk::open();
        desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
    }
    void cleanupTestCase() { till_.reset(); }
    void init() { user::click(host::the<w_index_syqt>()->st_new); }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    /// A sale with all that it can have, compared with rows worked out by hand.
    void sells_to_a_member() {
        user::enter(page().sle_kssy_member, "18628692784");
        QCOMPARE(page().st_kssy_zt.text(), "会员模式");
        QVERIFY(!page().cbx_sssy_sk.enabled() && page().em_xf_jine.has_focus());
        user::type("200");
        // The same employee can be credited twice and gets two lines. One is deleted again, so the
        // order must end up with a single commission row.
        for (int i = 0; i < 2; ++i) desk::credit<w_syqt_tc_kssy>([] { user::click(page().cb_1); }, "周子豪");
        desk::click_row(page().dw_kssy_tc, 1, "p_del");
        // 200 at 95 % is 190. The commission is 5 % of that, 9.50, and is not lowered by the
        // coupon used later.
        type_into(page().sle_kssy_zk, "95");  // the commission follows
        at_checkout([&](auto& dialog) {
            QCOMPARE(dialog.em_yfj.text(), "190.00");
            type_into(dialog.sle_remark, "靠窗");
            user::click(dialog.st_yhq);
            // The coupon takes 15 off, 190 - 15 = 175, and the member's balance pays it: 500 - 175
            // = 325.
            user::double_click(dialog.dw_yhq, 300, 150);
            user::enter("888888");
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});

        const auto rows = [this](const char* table, const char* key) { return books_->rows(table, key, last_order()); };
        const auto coupon = books_->read("SELECT MAX(id) FROM store.kt_member_coupon WHERE member_id = 5");
        QCOMPARE(rows("store2.kt_order_product", "id"),
                 "key 1 1 17 5 2 number 99 快速消费单据 1  " + coupon +
                     " 15.00 0 190.00 200.00 10.00 0.00 175.00 175.00 0.00 175.00 0.00 175.00 1 1 8 2 靠窗 2 18 2 null "
                     "now now");
        // section(' ', 1) drops the first field, the row's own id, which is not known beforehand.
        QCOMPARE(rows("store2.kt_order_product_info", "order_id").section(' ', 1),
                 "快速消费 1 200.00 175.00 1 1 17 key 0 0 0.00 /uploads/images/ 0 0 175.00 2099-12-28 1 2 now");
        QCOMPARE(rows("store2.kt_order_product_percent", "order_id").section(' ', 1),
                 "快速消费 3 190.00 1 1 17 key 0 5 1 1 5 9.50 2 1 now now");
        QCOMPARE(rows("store2.kt_member_score_record", "order_id").section(' ', 1),
                 "1 1 0 5 key 0 18 消费送积分 1 1 now");
        QCOMPARE(books_->read("SELECT total_pay, use_money, stay_money FROM store.kt_member WHERE id = 5"),
                 "175.00 175.00 325.00");
        QCOMPARE(books_->read("SELECT coupon_status FROM store.kt_member_coupon WHERE id = ?", {coupon}), "2");
    }

    // The commission is entered while no member is served, yet its saved row must carry the member
    // who is chosen afterwards.
    void credits_before_the_member_is_chosen() {
        type_into(page().em_xf_jine, "100");
        desk::credit<w_syqt_tc_kssy>([] { user::click(page().cb_1); }, "周子豪");
        user::enter(page().sle_kssy_member, "18628692784");
        at_checkout([](auto& dialog) {
            user::click(dialog.rb_wx);
            user::click(dialog.cb_sk);
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(
            books_->read("SELECT member_id FROM store2.kt_order_product_percent WHERE order_id = ?", {last_order()}),
            "5");
    }

    /// Without a mouse, from one customer to the next.
    void sells_to_others_by_keyboard() {
        // The second round gets no init(): it starts from what the finished sale leaves behind, so
        // the page must have emptied itself and put the focus back on the amount.
        for (int customer = 0; customer < 2; ++customer) {
            QVERIFY(page().em_xf_jine.has_focus());
            // Backtab reaches the walk-in check box and Space ticks it, which also returns the
            // focus to the amount, where 90 is typed next.
            user::press(Qt::Key_Backtab);
            user::press(Qt::Key_Space);
            QCOMPARE(page().st_kssy_zt.text(), "散客模式");
            QVERIFY(!page().sle_kssy_member.enabled());
            user::type("90");
            page().sle_kssy_youhui.set_focus();
            user::type("2");
            desk::work_in<w_syqt_kssy>([] { user::press(Qt::Key_Return); },
                                       [](auto& dialog) {
                                           QVERIFY(!dialog.rb_ye.enabled());
                                           QCOMPARE(dialog.em_fk.text(), "88.00");
                                           dialog.sle_remark.set_focus();
                                           user::type("vip");
                                           user::press(Qt::Key_Return);
                                           // 100 handed over for 90 - 2 = 88 gives 12 in change.
                                           // The order must keep 88.00 as pay_money, not the 100.
                                           user::type("100");
                                           QCOMPARE(dialog.em_zl.text(), "12.00");
                                           user::press(Qt::Key_Return);
                                       });
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
            QCOMPARE(books_->read("SELECT member_id, sex, pay_id, pay_money, use_balance, remark FROM "
                                  "store2.kt_order_product ORDER BY id DESC LIMIT 1"),
                     "0 0 2 88.00 0.00 vip");
        }
    }

    void tells_what_is_missing() {
        // The page asks for the kind of customer first and for the amount second. Crediting an
        // employee needs an amount, but no customer.
        user::press(Qt::Key_Return);
        QCOMPARE(messages_.take(), QStringList{"请选择【会员】消费还是【散客】消费 ..."});
        user::click(page().cb_1);
        QCOMPARE(messages_.take(), QStringList{"无消费金额，不能选择提成员工 ..."});
        user::click(page().cbx_sssy_sk);
        user::press(Qt::Key_Return);
        QCOMPARE(messages_.take(), QStringList{"请输入消费金额..."});
        QVERIFY(page().em_xf_jine.has_focus());
        // Scanners with and without an Enter at the end.
        for (const auto& confirm : std::initializer_list<std::function<void()>>{
                 [] { user::press(Qt::Key_Return); }, [] { user::click(page().cb_kssy_sk); }}) {
            // A product code scanned into the amount box would be a sum of 13 digits. Return and
            // the button must both refuse it and leave the focus there, so that the next text can
            // be typed at once.
            user::type("2100000024797");
            confirm();
            QCOMPARE(messages_.take(), QStringList{"金额太大，请重新输入 ..."});
            QVERIFY(page().em_xf_jine.has_focus());
        }
    }

    void nobody_earns_on_codes() {
        type_into(page().em_xf_jine, "100");
        desk::credit<w_syqt_tc_kssy>([] { user::click(page().cb_1); }, "周子豪");
        const QString code = "2100000024797";
        // Codes of 26 and 52 digits must set the credited money to 0 rather than to some huge sum.
        // The 50 at the end shows that the line follows the amount again afterwards.
        for (const auto& [typed, money] : {std::pair{code + code, 0}, {code.repeated(4), 0}, {"50", 50}}) {
            type_into(page().em_xf_jine, typed);
            QCOMPARE(page().dw_kssy_tc.item_number(1, u"money"), money);
        }
    }

    void shows_cents_to_who_wants_them() {
        user::click(page().cbx_sssy_sk);
        // Each round clicks the same option once: the first turns the cents on and saves "t", the
        // second turns them off and saves "f". Page and checkout must both follow. The dialog is
        // closed without paying, so no message is left for cleanup().
        for (const auto& [seen, kept] : {std::pair{"12.00", "t"}, {"12", "f"}}) {
            user::click(page().cbx_2);
            QString saved;
            host::registry_get(preferences, "SetMask", saved);
            QCOMPARE(saved, kept);
            page().em_xf_jine.set_text("12");
            QCOMPARE(shown(page().em_yf_jine), seen);
            QString cash;
            at_checkout([&](auto& dialog) {
                cash = dialog.em_fk.text();
                user::click(dialog.cb_close);
            });
            QCOMPARE(cash, seen);
        }
    }

private:
    // The newest order, so it has to be asked for after the sale in question and before another
    // one is made.
    QString last_order() { return books_->read("SELECT MAX(id) FROM store2.kt_order_product"); }

    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_tabpage_kssy)
#include "test_tabpage_kssy.moc"
