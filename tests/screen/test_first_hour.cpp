/*
 * Plays a cashier's first tasks against a demonstration shop: signing in, adding a member, selling
 * by five means of payment, recharging, and suspending and resuming a sale. works() runs them in
 * this order for each pairing of hand and pace, and recharge() needs the member that add_member()
 * has made. Work in a dialog is queued with in_next_dialog() before the button that opens it is
 * pushed, and finish() waits until it is done. Then the database is read through books_ to see
 * what was stored.
 */
#include <QtTest>

#include "host/style/units.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_2/login/w_login.h"
#include "kerv_4/pages/w_member_add.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/books.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/desk.h"
#include "tests/support/hands.h"
#include "zu_base/dbconn/f_condb.h"

using namespace hands;

/// What a new cashier does first, by mouse and by keyboard, as fast as a machine and as a person. Messages are the real
/// ones, and whatever can be done without looking is done at once.
class test_first_hour : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        host::set_installation(demonstration_shop());
        f_condb();
        // `books` connects and adds up the tables as it is constructed, so it has to wait until
        // the shop is set up. That is why the member is an optional.
        books_.emplace();
    }
    void cleanupTestCase() {
        sqlca.disconnect();
        sqlca2.disconnect();
    }

    void works_data() {
        QTest::addColumn<bool>("keyboard");
        QTest::addColumn<int>("pace");
        QTest::newRow("mouse, a machine") << false << 5;
        QTest::newRow("keyboard, a machine") << true << 5;
        QTest::newRow("mouse, a person") << false << 60;
        QTest::newRow("keyboard, a person") << true << 60;
    }
    void works() {
        QFETCH(bool, keyboard);
        QFETCH(int, pace);
        by_keyboard = keyboard;
        user::set_pace(pace);
        sign_in();
        // A failed check in sign_in() returns only from sign_in() itself. Without this question
        // the tasks would go on with no main window to work in.
        if (QTest::currentTestFailed())
            return;
        add_member();
        for (const int one : {pay_by::cash, pay_by::wechat, pay_by::alipay, pay_by::bank_card, pay_by::other})
            sell(one);
        recharge();
        suspend_and_resume();
    }
    void cleanup() {
        // Destroys the timers that a failed row may have left waiting, so that none of them acts
        // on the windows of the next row.
        steps_.clear();
        if (const auto desk = host::the<w_index_syqt>())
            desk->tab_1.shown().clear();  // it would ask about work that a failed row has left
        host::close(host::the<w_login>());
        host::close(host::the<w_frame>());
        host::run_posted();
    }

private:
    // Must be called before the action that opens the dialog. The timer has to be kept, because
    // its work is dropped if it is destroyed early.
    void in_next_dialog(const std::function<void()>& work) { steps_.push_back(user::in_next_window(work)); }
    /// A quick click waits for the keys before it, and may do its work only after the call.
    void finish() {
        // One condition isn't enough: right after a quick click no dialog is open yet, but the
        // timer of its step is still active.
        QTRY_VERIFY(!QApplication::activeModalWidget() &&
                    std::ranges::none_of(steps_, [](const auto& step) { return step->isActive(); }));
        steps_.clear();
    }

    void sign_in() {
        host::open<w_login>();
        auto& login = *host::the<w_login>();
        QVERIFY(QTest::qWaitForWindowActive(login.widget(), 30'000));
        type_into(login.sle_uid, "13900000102");
        // By keyboard, Enter follows each entry, and the second Enter stands in for the login
        // button.
        if (by_keyboard)
            user::press(Qt::Key_Return);
        type_into(login.sle_pwd, "123456");
        if (by_keyboard)
            user::press(Qt::Key_Return);
        else
            user::click(login.cb_login);
        QTRY_VERIFY(host::the<w_frame>());
        QVERIFY(QTest::qWaitForWindowActive(host::the<w_frame>()->widget(), 30'000));
        host::open_sheet<w_index_syqt>();
    }

    /// A click into a field of a form, below its first pixels.
    static void click_field(const host::data_window& form, const QString& name) {
        const auto place = [&](const char* of) { return form.property(name + of).toInt(); };
        user::click(form, place(".x") + 60, place(".y") + 50);
    }

    void add_member() {
        // The counter lives through the rows of the test, so the first member's number ends in 1
        // and the next one's in 2. The query by card number therefore finds just the member of
        // this row.
        const QString phone = "1880000000" + QString::number(++members_);
        in_next_dialog([&] {
            auto& form = host::the<w_member_add>()->dw_1;
            if (by_keyboard) {
                user::type("Ann");
                user::press(Qt::Key_Tab);
                user::type("C" + phone);
                user::press(Qt::Key_Tab);
                user::type(phone);
                // Five steps lead from the phone to `sex`. Down and then Up must end on the choice
                // stored as 2, the same that the mouse picks by its name.
                for (int i = 0; i < 5; ++i) user::press(Qt::Key_Tab);
                user::press(Qt::Key_Down);
                user::press(Qt::Key_Up);
            } else {
                click_field(form, "phone");
                user::type(phone);
                click_field(form, "sex");
                user::choose("女");
                click_field(form, "username");
                user::type("Ann");
                click_field(form, "card_number");
                user::type("C" + phone);
            }
            // Saving brings up a message, so its answer is queued inside the running step, before
            // the push.
            in_next_dialog([] { user::answer(); });
            push(host::the<w_member_add>()->cb_save);
        });
        push(host::the<w_index_syqt>()->cb_4);
        finish();
        // read() joins the cells with spaces, so one text covers all three columns.
        QCOMPARE(books_->read("SELECT username, phone, sex FROM store.kt_member WHERE card_number = ?", {"C" + phone}),
                 "Ann " + phone + " 2");
    }

    /// Pays in the dialog that the button opens.
    template <class Dialog>
    void settle(const host::control& button, int means) {
        in_next_dialog([&] {
            auto& dialog = *host::the<Dialog>();
            push(dialog.button(means));
            // A push turns the box over, so it is pushed only when it is checked.
            if (dialog.cbx_print.checked())
                push(dialog.cbx_print);
            in_next_dialog([] { user::answer(); });
            push(dialog.cb_sk);
        });
        push(button);
        // The step refers to the arguments of this call, so its work has to be done before the
        // call returns.
        finish();
    }

    void sell(int means) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        push(page.cbx_sssy_sk);
        type_into(page.em_xf_jine, "150");
        settle<w_syqt_kssy>(page.cb_kssy_sk, means);
        // Reads the newest row, so the sale must be stored by now. Paid in cash, it gives "150.00
        // 2".
        QCOMPARE(books_->read("SELECT pay_money, pay_id FROM store2.kt_order_product ORDER BY id DESC LIMIT 1"),
                 "150.00 " + QString::number(means));
    }

    void recharge() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
        enter(page.sle_cz, "1880000000" + QString::number(members_));
        type_into(page.em_cz_jine, "500");
        settle<w_syqt_cz>(page.cb_cz_sk, pay_by::wechat);
        QCOMPARE(books_->read("SELECT pay_money, pay_id FROM store2.kt_order_recharge ORDER BY id DESC LIMIT 1"),
                 "500.00 4");
    }

    void suspend_and_resume() {
        auto& sale = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        push(sale.cbx_sk);
        // Products without a bar code are passed over, because the code is what gets typed to find
        // the goods.
        const QString goods = books_->read(
            "SELECT bar_code FROM store2.kt_product WHERE company_id = 1 AND bar_code <> '' ORDER BY id LIMIT 1");
        enter(sale.sle_sp_find, goods);
        QCOMPARE(sale.dw_syjz_1.row_count(), 1);
        // Two messages follow each other. The answer to the second is queued first, since
        // answering the first brings the second up.
        in_next_dialog([&] {
            in_next_dialog([] { user::answer(); });
            user::answer();
        });
        push(sale.cb_gd);
        finish();
        auto& orders = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        // Read before the push, while the suspended order is the current row of the list; the last
        // query looks the order up by this number.
        const QString number = orders.dw_gd_01.item_text(orders.dw_gd_01.row(), u"order_number");
        push(orders.cb_gd_sk);
        settle<w_syqt_syjz>(sale.cb_jz, pay_by::cash);
        QCOMPARE(books_->read("SELECT pay_id FROM store2.kt_order_product WHERE order_number = ?", {number}), "2");
    }

    std::optional<books> books_;
    int members_ = 0;
    // A step may queue another one while it runs. The vector may then move its pointers, but the
    // timers they own stay where they are.
    std::vector<std::unique_ptr<QTimer>> steps_;
};

QTEST_MAIN(test_first_hour)
#include "test_first_hour.moc"
