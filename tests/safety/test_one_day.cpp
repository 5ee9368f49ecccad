/*
 * Plays a shop's working day through its windows and compares what the database, the document
 * list, the receipts and the takings show with figures worked out by hand. The helpers at the top
 * ask `by_keyboard` how to reach and press a control, so one set of steps serves the mouse and the
 * keyboard. The steps build on each other and must keep their order: the balance paid in first is
 * spent by the next sale, and the massages sold there become the card uses that are taken off
 * after it. Each step takes its own messages, so that a failure shows up where it happens.
 */
#include <QtTest>

#include "host/printing/printers.h"
#include "host/system/registry.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/reminders/f_index_jrxf.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/bare_tables.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/hands.h"
#include "tests/support/message_recorder.h"
#include "tests/support/printed_text.h"
#include "tests/support/till.h"

using namespace hands;

namespace {

// `cream` and `massage` hold bar codes, not names; initTestCase() enters the goods that belong to
// them.
const QString phone = "18628692784", cream = "DAY1", massage = "DAY2";

/// Makes the row current that has this value in the column.
void go_to_row(kdr_u_dw& list, const QString& column, const QString& value) {
    const long row = list.find(column + " = '" + value + "'", 1, list.row_count());
    // A failed check leaves this helper alone: the caller goes on with whatever row is current.
    QVERIFY2(row > 0, qPrintable(value));
    if (!by_keyboard)
        return void(list.scroll_to_row(row));
    // One key press moves one row, so the list is asked again after each press until it reports
    // the wanted row.
    go_to(list);
    while (list.row() != row) user::press(list.row() < row ? Qt::Key_Down : Qt::Key_Up);
}
void choose(kdr_u_dw& list, const QString& column, const QString& value) {
    go_to_row(list, column, value);
    if (by_keyboard)
        user::press(Qt::Key_Return);
    else
        list.doubleclicked(0, 0, list.row(), {});
}

/// Leads to a button and returns what presses it: the dialog that it opens has to be expected before.
std::function<void()> ready(const host::control& button) {
    // The button is held by reference, so the page has to outlive the function that is returned.
    if (!by_keyboard)
        return [&button] { user::click(button); };
    // The focus moves right away and just the key press is put off: Space goes to whatever control
    // has the focus by then.
    go_to(button);
    return [] { user::press(Qt::Key_Space); };
}

template <class Dialog>
void credit(const host::control& button, const QString& amount) {
    // ready() runs before the call, so with the keyboard the focus is already on the button when
    // the dialog is expected.
    desk::credit<Dialog>(ready(button), "周子豪", amount);
}
/// Enters the commission on the first line of a cart; `how` does the rest in the dialog.
template <class Dialog>
void credit_line(const kdr_u_dw& cart, const std::function<void(Dialog&)>& how) {
    desk::work_in<Dialog>([&] { desk::click_row(cart, 1, "p_ygtc"); },
                          [&](Dialog& dialog) {
                              // The employee is looked up by name, so the order of the staff list
                              // does not matter.
                              const auto& staff = dialog.dw_1;
                              desk::click_row(staff, staff.find("username = '周子豪'", 1, staff.row_count()),
                                              "username");
                              // `how` must leave the dialog open: the click below confirms it.
                              how(dialog);
                              user::click(dialog.cb_1);
                          });
}

/// Pays in the dialog that the button opens, with a receipt.
template <class Dialog>
void settle(const host::control& button, int method, bool with_coupon = false) {
    desk::work_in<Dialog>(ready(button), [&](Dialog& dialog) {
        if (with_coupon) {
            user::click(dialog.st_yhq);
            // The search stops at the first coupon worth 10; which one of them is used makes no
            // difference.
            choose(dialog.dw_yhq, "coupon_money", "10");
        }
        push(dialog.button(method));
        // A push toggles the box, so it is pressed only when it is not ticked yet. Without the
        // tick a receipt would be missing from the comparison at the end of the day.
        if (!dialog.cbx_print.checked())
            push(dialog.cbx_print);
        if (dialog.sle_pass.visible())
            type_into(dialog.sle_pass, "888888");
        push(dialog.cb_sk);
    });
}

}  // namespace

/// What the customers have paid according to the shop's figures, and how much of it came from their balances.
struct takings {
    // These are running totals that include what was there before, so the test takes two readings
    // and checks their differences.
    host::decimal documents, balances, sales, recharges;

    static takings shown() {
        const auto& list = desk::turn_to(&w_index_syqt::pages::tabpage_ywdj).dw_djgl_br;
        // Sales and recharges come from another source than the totals of the list, and the two
        // have to agree: 371.26 + 500 = 871.26.
        const auto home = f_index_jrxf(li_company_id, li_store_id, host::today().toString(Qt::ISODate));
        return {list.evaluate("compute_2", 0).to_decimal(), list.evaluate("compute_5", 0).to_decimal(), home->sales,
                home->recharges};
    }
};

/// All that a shop does in a day, with the mouse, with the keyboard, and on the tables of other programs: balances,
/// points and takings are right to the cent, and every document can be found and printed again.
class test_one_day : public QObject {
    Q_OBJECT

private slots:
    // Runs once for all rows of the test, so goods, stock and coupons have to last for three days
    // of trade.
    void initTestCase() {
        // One point for each 10 spent and for each 20 paid in, without fractions: 500 / 20 = 25,
        // 250 / 10 = 25, 80 / 10 = 8, and 10.01 / 10 gives 1.
        books_.run("UPDATE store.kt_config SET many_cost = 10, many_recharge = 20 WHERE company_id = 1");
        // Members pay `member_price` and walk-in customers `retail_price`: the cream costs 10.01
        // or 12.50. It can also be had for 30 points.
        books_.run(
            "INSERT INTO store2.kt_product (company_id, sort_id, product_name, bar_code, product_type, buy_price, "
            "member_price, retail_price, expire_day, is_convert, convert_point, is_stock) VALUES "
            "(1, 5, '日霜', 'DAY1', 1, 5.05, 10.01, 12.50, 0, 1, 30, 1), "
            "(1, 5, '按摩', 'DAY2', 2, 0, 80.33, 100, 30, 2, 0, 2)");
        // A stock of 2 is less than the five creams that leave the shop in one run, so it falls to
        // -3 in the first: a sale does not stop at zero.
        books_.run(
            "INSERT INTO store2.kt_product_stock (company_id, store_id, product_id, stock) "
            "SELECT 1, 1, id, 2 FROM store2.kt_product WHERE bar_code = 'DAY1'");
        // The sequence table gives one row for each number, hence six coupons: two are used in
        // each of the three runs.
        books_.run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "SELECT 1, id, 50, 10, '2099-12-29' FROM store.kt_member, seq_1_to_6 WHERE phone = ?",
            {phone});
        // use_card() and exchange_points() tick no box for printing, yet a receipt of each is
        // expected, so printing is switched on here.
        for (const char* key : {"ck_print", "jf_print"}) host::registry_set(preferences, key, "t");
        desk::open();
    }

    void adds_up_to_the_cent_data() {
        // The tables stay stripped once that is done, so the row that asks for it comes last.
        QTest::addColumn<bool>("keyboard");
        QTest::addColumn<bool>("bare");
        QTest::newRow("mouse") << false << false;
        QTest::newRow("keyboard") << true << false;
        QTest::newRow("on the tables of other programs") << true << true;
    }
    void adds_up_to_the_cent() {
        QFETCH(bool, keyboard);
        QFETCH(bool, bare);
        // The helpers read this switch at every step, so it is set before the first of them.
        by_keyboard = keyboard;
        if (bare) {
            // The frame is closed and its posted work is run before the tables change; the desk is
            // then opened anew on the bare ones.
            host::close(host::the<w_frame>());
            host::run_posted();
            till_.connect(false);  // else the tables that were read last stay locked
            strip_tables(books_);
            desk::open();
        }
        const takings earlier = takings::shown();
        // The folder is deleted at the end of the function, so printing to it is switched off
        // again before that.
        const QTemporaryDir papers;
        host::print_to_file(papers.path());
        // The result is dropped: this call sets the starting point, and the next one reports what
        // the day has changed since.
        books_.changes();
        // The highest ids so far mark the start of the day: print_again() takes every document
        // with a higher one.
        const auto before = books_.read(
            "SELECT (SELECT MAX(id) FROM store2.kt_order_product), (SELECT MAX(id) FROM store2.kt_order_recharge), "
            "(SELECT MAX(id) FROM store2.kt_order_consume_card)");

        recharge();
        sell_to_member();
        use_card();
        exchange_points();
        sell_amounts();
        suspend_and_resume();
        sell_to_walk_in();
        leave_waiting();
        // 500 and 50 paid in, 250 spent from it; 25 + 25 + 8 + 1 points earned; four creams sold and one given for
        // points.
        const QStringList expected{"kt_member.all_money +500.00",
                                   "kt_member.all_score +59",
                                   "kt_member.give_money +50.00",
                                   "kt_member.stay_money +300.00",
                                   "kt_member.stay_score +29",
                                   "kt_member.total_pay +340.01",
                                   "kt_member.use_money +250.00",
                                   "kt_member.use_score +30",
                                   "kt_member_card.all_count +3",
                                   "kt_member_card.use_count +3",
                                   "kt_member_coupon.coupon_status +2",
                                   "kt_member_score_record.score_count +89",
                                   "kt_order_consume_card.order_money +240.99",
                                   "kt_order_consume_card_percent.percent_money +3.33",
                                   "kt_order_product +7",
                                   "kt_order_product.coupon_money +20.00",
                                   "kt_order_product.pay_money +131.26",
                                   "kt_order_product.use_balance +250.00",
                                   "kt_order_product_percent.percent_money +26.94",
                                   "kt_order_recharge.pay_money +500.00",
                                   "kt_order_recharge_percent.percent_money +5.05",
                                   "kt_product_stock.stock -5"};
        // Columns that the list above does not name are left out of the comparison. The space in
        // the pattern keeps `kt_order_product`, the number of rows, apart from
        // `kt_order_product.pay_money`.
        QStringList changed;
        for (const auto& change : books_.changes())
            if (!expected.filter(QRegularExpression{"^" + change.section(' ', 0, 0) + " "}).isEmpty())
                changed += change;
        // `pay_money` includes the order that still waits: 80 + 20 + 10.01 + 11.25 + 10 = 131.26.
        // `total_pay` leaves out the walk-in customers: 250 + 80 + 10.01 = 340.01. The score
        // records add up what was earned and used: 59 + 30 = 89.
        QCOMPARE(changed, expected);

        // What was paid, and how: in the list and in the details. The suspended order is not paid yet.
        QCOMPARE(print_again(before.split(' ')),
                 (QStringList{"SP 250.00 余额支付 250.00", "DH 0.00 积分兑换 0.00", "SP 80.00 微信支付 80.00",
                              "SP 20.00 支付宝支付 20.00", "SP 10.01 银行卡记账 10.01", "SP 11.25 现金支付 11.25",
                              "SP 10.00 未付款 0.00", "CZ 500.00 现金支付 500.00", "CK 240.99 次卡扣减 0.00"}));
        // The amounts on the receipts of the day, then on those that were printed again. Points and cards are no money.
        QStringList receipts;
        // The files are read by name, which has to be the order of printing, since the amounts are
        // compared by position.
        for (const auto& paper : QDir{papers.path()}.entryInfoList(QDir::Files, QDir::Name))
            receipts += paid_on(paper.filePath());
        // Eight receipts come from the day and nine from printing again: the waiting order got
        // none when it was suspended, and now shows 0.00.
        QCOMPARE(receipts, (QStringList{"500.00", "250.00", "", "", "80.00", "20.00", "10.01", "11.25",  //
                                        "250.00", "", "80.00", "20.00", "10.01", "11.25", "0.00", "500.00", ""}));
        host::print_to_file({});
        const takings now = takings::shown();
        // 250 + 80 + 20 + 10.01 + 11.25; the 10.00 of the waiting order is no sale yet.
        QCOMPARE(now.sales - earlier.sales, host::number(u"371.26"));
        QCOMPARE(now.recharges - earlier.recharges, 500);
        QCOMPARE(now.documents - earlier.documents, host::number(u"871.26"));
        // The recharge adds nothing here, since this figure counts what was paid from balances.
        QCOMPARE(now.balances - earlier.balances, 250);
    }

private:
    void recharge() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
        enter(page.sle_cz, phone);
        type_into(page.em_cz_jine, "500");
        // The gift raises the balance to 550 but is not paid: the receipt and the takings show
        // 500.
        type_into(page.em_zs_jine, "50");
        credit<w_syqt_tc_cz>(page.cb_3, "5.05");
        settle<w_syqt_cz>(page.cb_cz_sk, pay_by::cash);
        QCOMPARE(messages_.take(), QStringList{"会员充值成功 ..."});
    }

    /// 2 × 10.01 + 3 × 80.33 = 261.01, less 1.01 and a coupon of 10: 250, from the balance.
    void sell_to_member() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        enter(page.sle_member, phone);
        if (!page.cbx_1.checked())
            push(page.cbx_1);
        // Three massages make a count card with three uses, which use_card() takes off.
        for (const auto& code : {cream, massage, massage, cream, massage}) enter(page.sle_sp_find, code);
        credit_line<w_syqt_tc_sy>(page.dw_syjz_1, [](auto& dialog) { desk::type_into(dialog.em_tc_jine, "2.22"); });
        credit_line<w_syqt_tc_sy>(page.dw_syjz_1, [](auto& dialog) { user::click(dialog.rb_all); });
        type_into(page.sle_youhui, "1.01");
        settle<w_syqt_syjz>(page.cb_jz, pay_by::balance, true);
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
    }

    void use_card() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
        enter(page.sle_ckkj_member, phone);
        // One choice takes one use. The document is worth 3 × 80.33 = 240.99, although no money
        // changes hands.
        for (int uses = 0; uses < 3; ++uses) choose(page.dw_ckkj_02, "card_name", "按摩");
        credit_line<w_syqt_tc_ckkj>(page.dw_ckkj_01, [](auto& dialog) { desk::type_into(dialog.em_tc_jine, "3.33"); });
        push(page.cb_ckkj);
        QCOMPARE(messages_.take(), QStringList{"扣减成功 ..."});
    }

    void exchange_points() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
        enter(page.sle_jfdh_member, phone);
        enter(page.sle_sp_jfdh_find, cream);
        // Costs the member 30 points; the steps before have brought in 25 + 25 = 50. The price of
        // the document is 0.00.
        push(page.cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{"兑换成功 ..."});
    }

    /// 99.99 less 9.99 and a coupon of 10 for the member, 20 for a walk-in customer.
    void sell_amounts() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        enter(page.sle_kssy_member, phone);
        type_into(page.em_xf_jine, "99.99");
        type_into(page.sle_kssy_youhui, "9.99");
        credit<w_syqt_tc_kssy>(page.cb_1, "4.44");
        settle<w_syqt_kssy>(page.cb_kssy_sk, pay_by::wechat, true);
        // Changes over to a walk-in customer before the next amount: the 20 earn no points and do
        // not count in the member's `total_pay`.
        push(page.cbx_sssy_sk);
        type_into(page.em_xf_jine, "20");
        settle<w_syqt_kssy>(page.cb_kssy_sk, pay_by::alipay);
        QCOMPARE(messages_.take(), (QStringList{"收款成功 ...", "收款成功 ..."}));
    }

    void suspend_and_resume() {
        auto& sale = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        enter(sale.sle_member, phone);
        enter(sale.sle_sp_find, cream);
        // The question comes up while the button is being pressed, so its answer has to be laid
        // ready before.
        messages_.answer({1});
        push(sale.cb_gd);
        auto& orders = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        enter(orders.sle_gd_member, phone);
        push(orders.cb_gd_sk);
        // The order is back in the cart of the sale page, so it is paid there. It remains one
        // document, suspended and then paid.
        settle<w_syqt_syjz>(sale.cb_jz, pay_by::bank_card);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ...", "收款成功 ..."}));
    }

    /// 12.50 at 90 %.
    void sell_to_walk_in() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        push(page.cbx_sk);
        enter(page.sle_sp_find, cream);
        // 12.50 × 0.90 = 11.25.
        type_into(page.sle_zk, "90");
        settle<w_syqt_syjz>(page.cb_jz, pay_by::cash);
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
    }

    /// 12.50 less 2.50, not paid yet.
    void leave_waiting() {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        push(page.cbx_sk);
        enter(page.sle_sp_find, cream);
        // The order stays open to the end of the run: the list shows it with 10.00 as unpaid, and
        // its cream is not taken from the stock.
        type_into(page.sle_youhui, "2.50");
        messages_.answer({1});
        push(page.cb_gd);
        QCOMPARE(messages_.take(), (QStringList{"确定挂单操作吗 !", "挂单成功 ..."}));
    }

    /// Finds each document since then, opens it and prints it again. Returns what list and details show.
    QStringList print_again(const QStringList& before) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ywdj);
        auto& list = page.dw_djgl_br;
        push(page.cb_5);
        // Sales come first, then recharges, then card uses, and the expected list has the same
        // order. The numbers arrive in one text, separated by spaces.
        const QString numbers = books_.read(
            "SELECT order_number FROM store2.kt_order_product WHERE id > ? UNION ALL "
            "SELECT order_number FROM store2.kt_order_recharge WHERE id > ? UNION ALL "
            "SELECT order_number FROM store2.kt_order_consume_card WHERE id > ?",
            {before[0], before[1], before[2]});
        QStringList shown;
        for (const auto& number : numbers.split(' ')) {
            choose(list, "order_number", number);
            // A field holds caption and value in one text with two spaces between them; the part
            // behind these is the value.
            const auto detail = [&](const QString& name) {
                return page.dw_djgl_br2.property(name + ".text").section("  ", 1);
            };
            // The first two letters of a number give the kind of document. A recharge has its
            // amount in a field of another name.
            shown += QStringList{number.first(2), list.item_text(list.row(), u"pay_money"), detail("pay_id"),
                                 detail(number.startsWith("CZ") ? "recharge_money" : "pay_money")}
                         .join(' ');
            push(page.cb_6);
        }
        return shown;
    }
    /// The amount paid on a receipt; empty when it has none.
    static QString paid_on(const QString& paper) {
        // Sales and recharges name the amount differently, so either caption will do. Without a
        // match the second group is empty, as for card uses and exchanged points.
        static const QRegularExpression figure{"(实付支付|充值金额):([\\d,.]+)"};
        return figure.match(printed_text(paper)).captured(2);
    }

    till till_;
    books books_;
    message_recorder messages_;
};

// The windows need a full QApplication, which this macro creates. The class stands in a source
// file, so the output of moc is included below it.
QTEST_MAIN(test_one_day)
#include "test_one_day.moc"
