/*
 * Types or scans a code where a figure belongs and checks that the program asks before it uses it.
 * Most cases are rows of a table: each brings its own steps to reach the box and to finish the
 * transaction, and one test runs them all, first declining the question and then agreeing to it.
 * Two separate tests cover the cash box and the commission. All of them share one till, one set of
 * books and the recorder that supplies the answers.
 */
#include <QtTest>

#include "kerv_4/members/w_index_member.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using namespace sale_page;

namespace {

/// Takes the money as the dialog offers it.
template <class Dialog>
void pay(const std::function<void()>& open) {
    desk::work_in<Dialog>(open, [](auto& dialog) { user::click(dialog.cb_sk); });
}

void press_enter() {
    user::press(Qt::Key_Return);
}

/// A figure in its box, from an empty page to the message that all is stored.
struct entry {
    const char* name;
    // Has to end with the focus in the box, because the test types the code without clicking
    // anywhere.
    std::function<void()> go_there;
    // Goes from the typed figure to the stored result. It is called again after a declined
    // question, so it must also work from the state that this leaves behind.
    std::function<void()> use;
    const char *code, *question;  ///< what is scanned, and what the program asks then
    const char* meant;            ///< what the cashier types in its place
    const char* stored;           ///< a SELECT
    const char *figure, *coded;   ///< its result after the meant figure, and after the code
};

// The meant figures must pass without a question, so a pair can mark the limit: a quantity of 999
// is taken at once, 1000 asks. With M001 at 68.00 they give 67932.00 and 68000.00.
const entry entries[] = {
    {"quantity",
     [] {
         serve("");
         enter_code("M001");
         click_line(1, "product_number");
     },
     [] { at_checkout([] { press_enter(); }); }, "1000", "数量 1,000，确定吗？", "999",
     "SELECT order_money FROM store2.kt_order_product ORDER BY id DESC LIMIT 1", "67932.00", "68000.00"},
    {"price",
     [] {
         serve("");
         enter_code("M001");
         click_line(1, "product_price");
     },
     [] { at_checkout([] { press_enter(); }); }, "100021", "单价 100,021.00 元，确定吗？", "88",
     "SELECT order_money FROM store2.kt_order_product ORDER BY id DESC LIMIT 1", "88.00", "100021.00"},
    {"amount", [] { user::click(desk::turn_to(&w_index_syqt::pages::tabpage_kssy).cbx_sssy_sk); },
     [] { pay<w_syqt_kssy>([] { press_enter(); }); }, "12345678", "消费 12,345,678.00 元，确定吗？", "99999.99",
     "SELECT pay_money FROM store2.kt_order_product ORDER BY id DESC LIMIT 1", "99999.99", "12345678.00"},
    {"recharge", [] { user::enter(desk::turn_to(&w_index_syqt::pages::tabpage_hycz).sle_cz, "V000002"); },
     [] { pay<w_syqt_cz>([] { user::click(desk::pages().tabpage_hycz.cb_cz_sk); }); }, "100021",
     "充值 100,021.00 元，确定吗？", "100",
     "SELECT arrive_money FROM store2.kt_order_recharge ORDER BY id DESC LIMIT 1", "100.00", "100021.00"},
    {"gift",
     [] {
         user::enter(desk::turn_to(&w_index_syqt::pages::tabpage_hycz).sle_cz, "V000002");
         // Fills in the recharge first, which moves on to the box for the gift. The result holds
         // both: 100 + 100 = 200.00, and 100 + 55021 = 55121.00 with the code.
         user::enter("100");
     },
     [] { pay<w_syqt_cz>([] { press_enter(); }); }, "55021", "赠送 55,021.00 元，确定吗？", "100",
     "SELECT arrive_money FROM store2.kt_order_recharge ORDER BY id DESC LIMIT 1", "200.00", "55121.00"},
    {"points",
     [] {
         // Points are changed in a sheet of their own, so this entry leaves the desk; init brings
         // it back.
         host::open_sheet<w_index_member>();
         auto& centre = *host::the<w_index_member>();
         centre.show_page(centre.tab_1.tabpage_jf);
         user::enter(centre.tab_1.tabpage_jf.sle_jf, "V000002");
     },
     [] {
         press_enter();
         press_enter();
     },
     "100021", "增加积分 100,021，确定吗？", "9999",
     "SELECT score_count FROM store2.kt_member_score_record ORDER BY id DESC LIMIT 1", "9999", "100021"},
};

}  // namespace

/// A code that lands in the box for a figure becomes money, points or goods only after a yes.
class test_unusual_figures : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        open();
    }
    void cleanupTestCase() { till_.reset(); }
    void init() {
        // Returns to an empty sale page whatever sheet or page the last row ended on.
        host::open_sheet<w_index_syqt>();
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz).clear();
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void asks_before_it_uses_one_data() {
        QTest::addColumn<int>("number");
        // The row carries just the index, and the test takes the entry with its functions from the
        // table.
        for (int number = 0; const auto& one : entries) QTest::newRow(one.name) << number++;
    }
    void asks_before_it_uses_one() {
        QFETCH(int, number);
        const auto& one = entries[number];
        for (const bool meant : {false, true}) {
            one.go_there();
            user::type(one.code);
            // Discards the changes noted so far, so that the next call reports only what the
            // declined figure has caused.
            books_->changes();
            if (meant)
                messages_.answer({1});
            one.use();
            const auto shown = messages_.take();
            QCOMPARE(shown.first(), one.question);
            // Agreeing gives the question and then the success. Without a prepared answer it stays
            // at the question, which counts as a no.
            QCOMPARE(shown.size(), meant ? 2 : 1);
            if (!meant) {
                QCOMPARE(books_->changes(), QStringList{});
                // Typed without another click: the no has to leave the focus in the box and the
                // code ready to be overwritten. If 999 were added to 1000 instead, the stored
                // amount would be wrong.
                user::type(one.meant);
                one.use();
                QCOMPARE(messages_.take().size(), 1);
            }
            QCOMPARE(books_->read(one.stored), meant ? one.coded : one.figure);
        }
    }

    /// An article and a card are scanned into the box for the cash.
    void gives_no_change_for_a_code() {
        serve("");
        enter_code("M001");
        books_->changes();
        at_checkout([&] {
            // The haircut costs 68.00, so 1001 would give back 933.00. Neither question gets a
            // yes, and the dialog stays open for the next entry.
            for (const auto& [code, question] : {std::pair{"1001", "找零 933.00 元，确定吗？"},
                                                 {"2100000024797", "找零 2,100,000,024,729.00 元，确定吗？"}}) {
                user::enter(code);
                QCOMPARE(messages_.take(), QStringList{question});
            }
            QCOMPARE(books_->changes(), QStringList{});
            // The change of 99.99 is given without a question, so the success is the one message
            // left to take.
            user::enter("167.99");
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
    }

    void credits_nobody_with_a_code() {
        serve("");
        enter_code("M001");
        commission(1, "周子豪", "1001");
        QCOMPARE(messages_.take(), QStringList{"提成 1,001.00 元，确定吗？"});
        // The declined commission leaves no line behind, whereas 68, the full price of the
        // haircut, is entered without a question.
        QCOMPARE(page().dw_sy_tc.row_count(), 0);
        commission(1, "周子豪", "68");
        QCOMPARE(page().dw_sy_tc.row_count(), 1);
    }

private:
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_unusual_figures)
#include "test_unusual_figures.moc"
