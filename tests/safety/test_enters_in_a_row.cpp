/*
 * Sends Enter several times in a row, faster than a person can react to the screen, and checks
 * that the surplus ones neither sell, pay, credit nor save anything. user::press_timed() types the
 * keys at the given pace and then runs its callback, where a dialog left open is named and closed
 * by dialog(). init() starts each test on the cleared sale page with the earlier changes dropped,
 * and cleanup() demands that no message is left, so a test has to take those it expects.
 */
#include <QtTest>

#include "kerv_4/desk/w_base_sp_in.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/pages/w_member_add.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"

using sale_page::page;

namespace {

const QString several = "139", card = "V000002", shampoo = "2100000024797";

/// Closes the dialog that is open, and returns its title.
template <class... Dialogs>
QString dialog() {
    // Stays empty when none of the dialogs is open, which lets a caller check that nothing has
    // opened. With several open, all are closed and the last title is returned.
    QString name;
    const auto take = [&]<class Dialog>(host::ref<Dialog> one) {
        if (!one)
            return;
        name = one->title();
        user::click(one->cb_close);
    };
    (take(host::the<Dialogs>()), ...);
    return name;
}

QString cart() {
    // Rows count from 1. Two lines of one piece each give "1 1", and an empty cart gives an empty
    // text.
    QStringList numbers;
    for (long row = 1; row <= page().dw_syjz_1.row_count(); ++row)
        numbers += page().dw_syjz_1.item_text(row, u"product_number");
    return numbers.join(' ');
}

}  // namespace

/// Enter is pressed again before the cashier can have seen what the last one did: 100 to 240 ms apart.
class test_enters_in_a_row : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        sale_page::open();
    }
    void cleanupTestCase() { till_.reset(); }
    void init() {
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        page().clear();
        books_->changes();
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void only_the_first_one_searches_and_sells() {
        for (const int apart : paces) {
            const auto press = [&](const host::control& box, const QString& keys) {
                user::click(box);
                user::press_timed(keys, apart, [] {});
            };
            press(page().sle_member, several + "\n\n");
            // The number fits several members: the first Enter lists them, the second must not
            // choose one.
            QVERIFY(page().dw_member_find.visible() && !page().customer.served());
            press(page().sle_member, card + "\n\n");
            QVERIFY(page().customer.served());
            press(page().sle_sp_find, "洗\n\n");
            QCOMPARE(cart(), "");
            press(page().sle_sp_find, shampoo + "\n\n");
            QCOMPARE(cart(), "1");
            // With the list in focus, three quick Enters add one line, not three.
            page().dw_spxx.set_focus();
            user::press_timed("\n\n\n", apart, [] {});
            QCOMPARE(cart(), "1 1");
            page().clear();
        }
    }

    /// A slow cashier presses Enter again to be sure.
    void what_an_enter_has_sold_is_not_sold_by_the_next() {
        sale_page::use_scanner(false);
        for (const auto& text : {shampoo, QString{"洗"}}) {  // the search finds one, then several
            sale_page::serve("");
            desk::type_into(page().sle_sp_find, text);
            // Four Enters must end in one line whichever way the search goes; the box is then
            // empty and in focus, ready for the next entry.
            for (int enter = 0; enter < 4; ++enter) user::press(Qt::Key_Return);
            QCOMPARE(cart(), "1");
            QVERIFY(page().sle_sp_find.text().isEmpty() && page().sle_sp_find.has_focus());
            page().clear();
        }
    }

    void nobody_is_credited_and_nothing_paid_unseen() {
        for (const int apart : paces) {
            sale_page::serve("");
            sale_page::enter_code(shampoo);
            sale_page::use_scanner(false);
            // Queued before the click, so that the keys arrive while the dialog opened by the
            // click is waiting.
            host::run_later([&] {
                user::press_timed("\n\n\n", apart, [] { QCOMPARE(dialog<w_syqt_tc_sy>(), "提成选择(收银记账)"); });
            });
            sale_page::click_line(1, "p_ygtc");
            // The dialog was still there after three Enters, and closing it has credited nobody.
            QCOMPARE(page().dw_sy_tc.row_count(), 0);

            messages_.answer({1});
            user::click(page().cb_gd);
            messages_.take();
            auto& waiting = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
            user::click(waiting.rb_sk_zt);
            waiting.cb_gd_sk.set_focus();
            books_->changes();
            // The first Enter takes the order back into the cart. The empty title shows that the
            // others have not opened the payment.
            user::press_timed("\n\n\n", apart, [] { QCOMPARE(dialog<w_syqt_syjz>(), ""); });
            QCOMPARE(&desk::pages().shown(), &page());
            QCOMPARE(cart(), "1");
            page().clear();

            auto& quick = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
            user::click(quick.cbx_sssy_sk);
            // Here the Enters may open the payment, but it must still be open and unpaid when they
            // end.
            user::press_timed("88\n\n\n\n\n", apart, [] { QVERIFY(!dialog<w_syqt_kssy>().isEmpty()); });
            quick.clear();
            auto& account = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
            user::click(account.sle_cz);
            user::press_timed(card + "\n300\n\n\n\n\n", apart, [] { QCOMPARE(dialog<w_syqt_cz>(), "充值结账"); });
            account.clear();
            // Covers everything since the order was about to be resumed: neither payment dialog
            // has stored anything.
            QCOMPARE(books_->changes(), QStringList{});
            desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
            page().clear();
        }
    }

    void skipped_boxes_keep_what_they_hold() {
        for (const int apart : paces) {
            QStringList prices;
            host::run_later([&] {
                // The fields are name, code, category, kind, both prices, days, purchase price.
                user::press_timed("N\nB\n\n\n50\n\n\n7\n", apart, [&] {
                    const auto& form = host::the<w_base_sp_in>()->dw_1;
                    for (const auto* price : {u"retail_price", u"member_price", u"buy_price"})
                        prices += form.item_text(1, price);
                    dialog<w_base_sp_in>();
                });
            });
            user::click(host::the<w_index_syqt>()->cb_2);
            // Traced: N, B, two empty boxes, 50, two empty boxes, 7. An Enter on an empty box
            // moves on at either pace, so the 7 lands in buy_price and member_price stays empty.
            QCOMPARE(prices, (QStringList{"50.00", "", "7.00"}));

            auto& account = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
            // A new row changes this result, so comparing it before and after tells whether the
            // recharge was stored.
            const QString last = "SELECT MAX(id), COUNT(*) FROM store2.kt_order_recharge";
            // The customer pays 350 with 400. Less than is due needs an Enter of its own, and can be corrected first.
            for (const auto& [keys, sum] : {std::pair{"350\n\n400\n", "350.00 0.00"},
                                            {"300\n\n50\n\n", ""},
                                            {"310\n\n50\n400\n", "310.00 0.00"}}) {
                const auto before = books_->read(last);
                user::click(account.sle_cz);
                user::press_timed(card + '\n' + keys, apart, [] { dialog<w_syqt_cz>(); });
                // An empty sum stands for a case where nothing may be stored: 50 for 300 is too
                // little, and the Enter right after it must not confirm it.
                QCOMPARE(books_->read(last) != before, *sum != 0);
                if (*sum)
                    QCOMPARE(books_->read("SELECT pay_money, give_money FROM store2.kt_order_recharge "
                                          "ORDER BY id DESC LIMIT 1"),
                             sum);
                account.clear();
            }
            // From the first and third case; the second has stored nothing.
            QCOMPARE(messages_.take(), (QStringList{"会员充值成功 ...", "会员充值成功 ..."}));
            desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        }
    }

    void a_new_member_is_saved_by_an_enter_of_its_own() {
        host::open_sheet<w_index_member>();
        auto& pages = host::the<w_index_member>()->tab_1;
        for (const int apart : paces) {
            host::the<w_index_member>()->show_page(pages.tabpage_member);
            bool reached = false;
            QStringList stored;
            host::run_later([&] {
                // The surplus Enters must run out on cb_save without pressing it. The pace makes
                // the second text differ from pass to pass: T-100, then T-240.
                user::press_timed("A\nT-" + QString::number(apart) + QString{16, u'\n'}, apart, [&] {
                    reached = host::the<w_member_add>()->cb_save.has_focus();
                    stored = books_->changes();
                    user::press_timed(Qt::Key_Return, 300);
                    dialog<w_member_add>();
                });
            });
            user::click(pages.tabpage_member.cb_new_member);
            QVERIFY(reached);
            QCOMPARE(stored, QStringList{});
            QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
            QVERIFY(!books_->changes().isEmpty());

            host::the<w_index_member>()->show_page(pages.tabpage_gj);
            user::click(pages.tabpage_gj.sle_gj);
            user::press_timed(card + "\n\n\n\n\n", apart, [] {});
            user::press_timed("a\n\nb", apart, [] {});
            // The surplus Enters after the card leave no empty lines in the note, while the two
            // typed between a and b both count.
            QCOMPARE(pages.tabpage_gj.mle_gj.text(), "a\r\n\r\nb");
            pages.tabpage_gj.clear();
        }
        // init() turns to a page of this window, so the next test needs it back in front.
        host::open_sheet<w_index_syqt>();
    }

    void the_next_card_follows_a_payment_at_once() {
        for (const int later : {20, 100, 300}) {
            sale_page::serve("");
            sale_page::enter_code(shampoo);
            sale_page::use_scanner(false);
            host::run_later([] {
                QTest::qWait(200);  // until the cashier has seen the dialog
                user::press_timed(Qt::Key_Return, 1000);
            });
            user::click(page().cb_jz);
            QTRY_VERIFY(QApplication::activeWindow());
            // The scan comes 20, 100 or 300 ms after a window is active again; it must reach the
            // sale page and not get lost with the closing dialog.
            QTest::qWait(later);
            user::scan(card);
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
            QTRY_VERIFY(page().customer.served());
            page().clear();
        }
    }

private:
    static constexpr int paces[]{100, 240};
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_enters_in_a_row)
#include "test_enters_in_a_row.moc"
