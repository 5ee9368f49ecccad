/*
 * Types discounts into an ordinary sale and a quick sale, and compares the amount box, the
 * percentage box and the sum due with a total worked out here. turn_to() begins a new sale and
 * binds a sale_form to the boxes of one page; sell_something() then brings the total to 42.50. The
 * tests with fixed entries compare shown() with a written text, while the random one asks drift()
 * after each step. The page and the recorded messages are shared, so a test begins with turn_to()
 * and takes the messages it has caused.
 */
#include <QToolTip>
#include <QtTest>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"

using host::decimal;

namespace {

/// The boxes for the discount on one of the two pages, and the total worked out here.
struct sale_form {
    host::line_edit &amount, &percent;
    host::edit_mask& due;
    // Reads the page again on each call, so it follows a total that changes after the form was
    // made.
    std::function<decimal()> total;

    /// Amount, percentage and what is due.
    QString shown() const {
        // The two boxes appear as typed, but the sum due is brought to two to four decimals, so a
        // part of a cent stays visible: 42.375 is not shown as 42.38.
        return amount.text() + '|' + percent.text() + '|' + host::format(host::number(due.text()), u"0.00##");
    }
    /// The boxes and the total when they don't agree; "" when they do.
    QString drift() const {
        const auto sum = total(), typed = host::number(amount.text()), rate = host::number(percent.text());
        // An amount below 0 or above the total takes nothing off: with 100 typed against 42.50,
        // the full 42.50 is still due.
        const auto off = typed >= 0 && typed <= sum ? typed : 0;
        // The percentage is the share to be paid, and that share is rounded, not the discount. For
        // 95 on 42.50 the share is 40.375, rounded to 40.38, which leaves 2.12; rounding the
        // discount itself would give 2.13.
        const auto by_rate = rate > 0 && rate <= 100 ? sum - (sum * rate / 100).round(2) : 0;
        // The amount has to match the percentage only while there is text in the percentage box;
        // otherwise it stands for itself.
        const bool agree = host::number(due.text()) == sum - off && (percent.text().isEmpty() || typed == by_rate);
        return agree ? "" : sum.to_text() + ": " + shown();
    }
};

tabpage_kssy& quick() {
    return desk::pages().tabpage_kssy;
}

/// Opens the empty page.
sale_form turn_to(bool quick_sale) {
    user::click(host::the<w_index_syqt>()->st_new);
    if (quick_sale) {
        desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        return {quick().sle_kssy_youhui, quick().sle_kssy_zk, quick().em_kssy_jine,
                [] { return host::number(quick().em_xf_jine.text()); }};
    }
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    // The cart is captured by reference, so the sum covers the lines it holds at the time of the
    // call. The form must not be used after its page is gone.
    return {page.sle_youhui, page.sle_zk, page.em_jine, [&cart = page.dw_syjz_1] {
                decimal sum;
                for (long row = 1; row <= cart.row_count(); ++row)
                    sum += cart.item_number(row, u"product_number") * cart.item_number(row, u"product_price");
                return sum;
            }};
}

/// Makes the total 42.50.
void sell_something(bool quick_sale) {
    if (quick_sale) {
        user::click(quick().cbx_sssy_sk);
        return user::type_into(quick().em_xf_jine, "42.5");
    }
    sale_page::serve("");
    for (const char* code : {"D30", "D12"}) sale_page::enter_code(code);
}

}  // namespace

class test_discount_entry : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // The codes have to be in the database before a test enters them. D0 costs nothing, which
        // gives a cart that has a line but a total of 0.
        QVERIFY(sqlca.execute(
            "INSERT INTO store2.kt_product (company_id, sort_id, product_name, bar_code, product_type, expire_day, "
            "buy_price, member_price, retail_price) VALUES (1, 5, '甲', 'D30', 1, 0, 0, 30, 30), "
            "(1, 5, '乙', 'D12', 1, 0, 0, 12.5, 12.5), (1, 5, '赠品', 'D0', 1, 0, 0, 0, 0)"));
        QVERIFY(sqlca.commit());
        desk::open();
    }
    // Fails a test that leaves a message it did not ask for, and empties the recorder for the next
    // one.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void takes_what_is_typed_data() {
        QTest::addColumn<QStringList>("typed");  // A amount, P percentage; ← is Backspace
        QTest::addColumn<QString>("shown");
        QTest::addColumn<QString>("message");  // when the discount is used
        const auto row = [](const char* name, const QStringList& typed, const char* shown, const char* message = "") {
            QTest::newRow(name) << typed << QString{shown} << QString{message};
        };
        const char *too_much = "优惠金额不能超出本单金额 ....", *no_number = "请输入数字，最多 2 位小数 ...";
        row("amount", {"A10"}, "10||32.50");
        row("all", {"A42.5"}, "42.5||0.00");
        row("too much", {"A100"}, "100||42.50", too_much);
        row("phone number", {"A13673923456"}, "13673923456||42.50", too_much);
        row("less than all", {"A42.5", "A10"}, "10||32.50");
        // The first entry brings the sum due down to 0.00; the 0 has to bring back the full 42.50.
        row("corrected to nothing", {"A42.5", "A0"}, "0||42.50");
        row("rubbed out", {"A10←←"}, "||42.50");
        row("not a number", {"A1/5"}, "1/5||42.50", no_number);
        row("negative", {"A-5"}, "-5||42.50", "不能填写负数 ...");
        row("comma", {"A2,5"}, "2,5||42.50", "小数请用小数点，不用逗号 ...");
        row("half a number", {"A0."}, "0.||42.50");
        // While it is typed, the amount is taken off as it stands, 42.50 - 0.125 = 42.375. It is
        // refused only when the discount is used.
        row("below a cent", {"A0.125"}, "0.125||42.375", no_number);
        row("percentage", {"P95"}, "2.12|95|40.38");
        // 95.5 % of 42.50 is 40.5875, rounded to 40.59, so the discount is 1.91.
        row("fraction", {"P95.5"}, "1.91|95.5|40.59");
        row("more than all", {"P150"}, "|150|42.50", "折扣请填写1到100 ...");
        // A text of 38 digits, more than a 64-bit integer can hold, which still has to be treated
        // as a percentage above 100.
        const QString codes = QString{"2876543210987654321"}.repeated(2);
        row("payment codes", {'P' + codes}, qPrintable('|' + codes + "|42.50"), "折扣请填写1到100 ...");
        row("no percentage", {"P9折"}, "|9折|42.50", no_number);
        row("percentage of nothing", {"P0"}, "|0|42.50");
        row("percentage rubbed out", {"P5←"}, "||42.50");
        // The box typed into last wins: an amount empties the percentage, while in the next row a
        // percentage replaces the amount 10 with 4.25.
        row("amount after percentage", {"P90", "A5"}, "5||37.50");
        row("percentage after amount", {"A10", "P90"}, "4.25|90|38.25");
        // In a shop "9折" means 90 %.
        row("tenths", {"P9"}, "38.67|9|3.83", "折扣 9，应付金额 3.83，确定吗 !\n九折请填写90");
        row("tenths, and a look at the amount", {"P9", "A", "P"}, "38.67|9|3.83",
            "折扣 9，应付金额 3.83，确定吗 !\n九折请填写90");
        row("tenths and a half", {"P8.5"}, "38.89|8.5|3.61", "折扣 8.5，应付金额 3.61，确定吗 !\n九折请填写90");
    }
    void takes_what_is_typed() {
        QFETCH(QStringList, typed);
        QFETCH(QString, message);
        // Both pages have to give the same texts and messages for the same entries. A failed
        // comparison leaves the method, so the quick sale is tried only after the ordinary one has
        // passed.
        for (const bool quick_sale : {false, true}) {
            const auto form = turn_to(quick_sale);
            sell_something(quick_sale);
            for (const auto& entry : typed) {
                // Typing an empty text goes to the box without emptying it: the row with a bare
                // "A" and "P" still expects 38.67 and 9 there. Letters that follow replace the old
                // text.
                user::type_into(entry[0] == 'A' ? form.amount : form.percent, "");
                for (const QChar letter : entry.sliced(1))
                    letter == u'←' ? user::press(Qt::Key_Backspace) : user::type(letter);
            }
            QTEST(form.shown(), "shown");
            QCOMPARE(messages_.take(), QStringList{});
            if (message.isEmpty())
                continue;
            // Enter and the button for payment are two ways to use the discount. Both have to
            // refuse it, with the same single message.
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{message});
            user::click(quick_sale ? quick().cb_kssy_sk : sale_page::page().cb_jz);
            QCOMPARE(messages_.take(), QStringList{message});
            // The text is selected, so that typing replaces it.
            user::type("95");
            QCOMPARE((typed.last()[0] == 'A' ? form.amount : form.percent).text(), "95");
        }
    }

    // A discount ends when the total changes. The 90 % given on 42.50 must not be carried over to
    // 30.00, so both boxes are empty and 30.00 is due, not 27.00.
    void holds_for_one_total() {
        for (const bool quick_sale : {false, true}) {
            const auto form = turn_to(quick_sale);
            sell_something(quick_sale);
            user::type_into(form.percent, "90");
            if (quick_sale)
                user::type_into(quick().em_xf_jine, "30");
            else
                sale_page::click_line(2, "p_del");
            QCOMPARE(form.shown(), "||30.00");
        }
    }

    void ends_with_its_total() {
        for (const bool quick_sale : {false, true}) {
            const auto form = turn_to(quick_sale);
            // Pointers, because std::pair would otherwise try to hold copies of the boxes.
            for (const auto& [box, message] : {std::pair{&form.amount, "本单金额为0 无需填写优惠金额 ..."},
                                               {&form.percent, "本单金额为0 无需填写打折 ..."}}) {
                user::type_into(*box, "80");
                // While there is no total, typing is answered with a tooltip. A message instead
                // would be found by cleanup().
                QCOMPARE(QToolTip::text(), message);
            }
            sell_something(quick_sale);
            QCOMPARE(form.shown(), "||42.50");
            QTRY_VERIFY(!QToolTip::isVisible());
        }
    }

    /// An amount with a part of a cent is refused only when it is used.
    void adds_nothing_to_a_part_of_a_cent() {
        const auto form = turn_to(true);
        user::click(quick().cbx_sssy_sk);
        user::type_into(quick().em_xf_jine, "33.335");
        // The rounded share would be 33.34, more than the total. The discount has to be 0.00 and
        // not -0.005.
        user::type_into(form.percent, "100");
        QCOMPARE(form.shown(), "0.00|100|33.335");
    }

    void tells_that_there_is_nothing_to_take_it_from() {
        const auto form = turn_to(false);
        sale_page::serve("");
        sale_page::enter_code("D0");
        for (const auto& [box, message] : {std::pair{&form.percent, "本单金额为0 无需填写打折 ..."},
                                           {&form.amount, "本单金额为0 无需填写优惠金额 ..."}}) {
            user::type_into(*box, "90");
            QCOMPARE(form.due.text(), "0.00");
            user::click(sale_page::page().cb_jz);
            // A single message in the list also shows that typing the 90 has raised none.
            QCOMPARE(messages_.take(), QStringList{message});
        }
    }

    /// After any entries in any order, the sum due is the total less what the boxes show.
    void never_drifts_apart_data() {
        QTest::addColumn<bool>("quick_sale");
        QTest::newRow("sale") << false;
        QTest::newRow("quick sale") << true;
    }
    void never_drifts_apart() {
        QFETCH(bool, quick_sale);
        const auto form = turn_to(quick_sale);
        auto& cart = sale_page::page().dw_syjz_1;
        const int given = qEnvironmentVariableIntValue("SEED");
        // Without SEED, or with 0, a number from 1 to 999999 is drawn. A failure prints it, and
        // setting SEED to it repeats the same steps.
        const int seed = given ? given : QRandomGenerator::system()->bounded(1, 1'000'000);
        QRandomGenerator random{static_cast<quint32>(seed)};
        const auto any = [&](const auto&... choices) {
            const QString all[] = {choices...};
            return all[random.bounded(static_cast<int>(sizeof...(choices)))];
        };
        // No choice has more than two decimals: with a total such as 33.335, drift() would expect
        // a negative discount at 100 %.
        const auto amount = [&] { return any("0", "1", "10", "42.5", "99.99", "0.01", "1000", ".", "7."); };
        const auto change_total = [&] {
            if (quick_sale)
                return user::type_into(quick().em_xf_jine, amount());
            // Lines count from 1, and 0 stands for an empty cart, in which there is nothing to
            // click, so a product is entered instead.
            const long line = cart.row_count() ? 1 + random.bounded(static_cast<int>(cart.row_count())) : 0;
            const int what = random.bounded(4);
            if (line == 0 || what == 0)
                return sale_page::enter_code(any("D30", "D12", "D0"));
            sale_page::click_line(line, what == 1 ? "p_del" : what == 2 ? "product_number" : "product_price");
            if (what != 1)
                user::type(what == 2 ? any("1", "2", "12", "0") : amount());
        };

        sell_something(quick_sale);
        for (int step = 0; step < 600; ++step) {
            // Of twelve numbers, 0 changes the total and 1 begins a new sale one time in five,
            // about ten times in 600 steps. Otherwise 1 falls through and clicks the percentage
            // box, as 3 does.
            const int what = random.bounded(12);
            if (what == 0) {
                change_total();
            } else if (what == 1 && random.bounded(5) == 0) {
                user::click(host::the<w_index_syqt>()->st_new);
                sell_something(quick_sale);
            } else if (what <= 3) {
                user::click(what == 2 ? form.amount : form.percent);
            } else if (form.amount.has_focus() || form.percent.has_focus()) {
                // Keys go to whatever has the focus, so they are sent only while it is in one of
                // the two boxes. Pasting brings in whole texts at once, with spaces, signs or a
                // line break, and undo and redo bring back earlier ones.
                if (what == 4)
                    user::paste(any("12.5", " 3 ", "-5", "1,000", "1e1", "五", "", "0.005", "100", "20\n30"));
                else if (what == 5)
                    user::press(random.bounded(2) ? Qt::Key_Z : Qt::Key_Y, Qt::ControlModifier);
                else if (what == 6)
                    user::press(Qt::Key_Home);
                else if (what == 7)
                    user::press(random.bounded(2) ? Qt::Key_Backspace : Qt::Key_Delete);
                else
                    user::type(any("0", "1", "2", "5", "9", ".", "/"));
            }
            QVERIFY2(form.drift().isEmpty(), qPrintable(QString{"SEED=%1: "}.arg(seed) + form.drift()));
        }
        // Random entries may raise messages that don't matter here; left in the recorder, they
        // would fail cleanup().
        messages_.take();
    }

private:
    // Declared before till_, so it exists before the till is set up and until after it is taken
    // down.
    message_recorder messages_;
    till till_;
};

QTEST_MAIN(test_discount_entry)
#include "test_discount_entry.moc"
