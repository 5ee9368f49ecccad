/*
 * Settles over and over while the connection breaks at another request each time, and compares the
 * books and the length of the receipt with those of an undisturbed run. stores_once() hands the
 * settlement a `confirm` that presses until success is reported. The steps before it can be cut
 * too, so the insist functions repeat them until the page shows their result. The same member pays
 * in every round, which is why the constructor first provides a large balance and 400 coupons.
 */
#include "tests/support/interrupted_till.h"

#include <QtTest>

#include "host/printing/printers.h"
#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/fail_row.h"
#include "tests/support/sale_page.h"

using namespace sale_page;

interrupted_till::interrupted_till() {
    books.run("UPDATE store.kt_member SET stay_money = 100000, stay_score = 100000 WHERE id = 5");
    books.run(
        "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
        "SELECT 1, 5, 100, 15, '2099-12-29' FROM seq_1_to_400");
    if (!folder_.isValid() || !QDir::setCurrent(folder_.path()))
        fail_row("there should be a folder for receipts");
    host::print_to_file(receipt_, 58);
    for (const char* receipt : {"sk_print", "kssk_print", "cz_print", "ck_print", "jf_print"})
        host::registry_set(preferences, receipt, "t");
    open();
}

void interrupted_till::stores_once(const std::function<void(const confirm&)>& settle, const QStringList& tables) {
    const auto count_requests = [&] {
        const auto before = line().requests().size();
        settle([this](const auto& press) { confirm_until_stored(press); });
        return static_cast<int>(line().requests().size() - before);
    };
    // The length of a receipt shows whether lines are missing.
    const auto length = [&] {
        // The file is removed once read, so that a round that prints nothing yields an empty text
        // and not the length of an earlier receipt.
        QFile pdf{receipt_};
        const QString text = pdf.open(QFile::ReadOnly) ? QString::fromLatin1(pdf.readAll()) : "";
        pdf.remove();
        return QRegularExpression{"MediaBox \\[.*?\\]"}.match(text).captured();
    };

    books.changes();
    count_requests();
    const QStringList whole = books.changes();
    QStringList written;
    // A change such as "a.b c" gives "a". The names stay in the order of their first appearance,
    // and `tables` has to list them so.
    for (const QString& change : whole) written += change.section(QRegularExpression{"[. ]"}, 0, 0);
    written.removeDuplicates();
    QCOMPARE(written, tables);
    const QString paper = length();

    for (const auto& [name, encrypted, moment] : {std::tuple{"unsent ", false, cut_proxy::before_unheard},
                                                  {"unanswered ", false, cut_proxy::after},
                                                  {"encrypted, unsent ", true, cut_proxy::before_unheard},
                                                  {"encrypted, unanswered ", true, cut_proxy::after}}) {
        connect(encrypted);
        // `requests` starts at 1 to let the first round in. The loop ends after a round with no
        // more requests than its own number: if round 6 makes 5, its cut was not reached, and 5 >=
        // 7 is false.
        for (int request = 1, requests = 1; requests >= request; ++request) {
            line().cut(request, moment);
            requests = count_requests();
            line().cut(0, moment);
            const QString what = name + QString::number(request) + ": ";
            const auto changes = books.changes();
            QVERIFY2(changes == whole, qPrintable(what + changes.join(", ")));
            QCOMPARE(what + length(), what + paper);
        }
    }

    // COMMIT has no answer for a while. The cashier asks again, and all goes on as if nothing had happened.
    connect(false);
    // The line comes back only while a message box is open, so the first press has to report
    // something before a second one can work.
    messages.meanwhile = [&] { line().set_reachable(true); };
    settle([&](const auto& press) {
        line().cut_at("COMMIT", cut_proxy::after, true);
        confirm_until_stored(press);
    });
    messages.meanwhile = [] {};
    QCOMPARE(books.changes(), whole);
    QCOMPARE(length(), paper);
}

// Allows two presses. Older messages are dropped first, so that the last one belongs to this
// press. A press without success must leave the books unchanged before it is repeated.
void interrupted_till::confirm_until_stored(const std::function<void()>& press) {
    for (int attempt = 1; attempt < 3; ++attempt) {
        messages.take();
        press();
        const auto shown = messages.take();
        QVERIFY(!shown.isEmpty());
        if (shown.last().endsWith("成功 ..."))
            return;
        QVERIFY2(!shown.last().contains("无法确定"), qPrintable(shown.last()));
        QCOMPARE(books.changes(), QStringList{});
    }
    QFAIL("not stored");
}

// Asks `done` before each of up to three tries, so that work which took effect in spite of a break
// is not done twice.
void insist(const std::function<bool()>& done, const std::function<void()>& work) {
    for (int attempt = 0; attempt < 3 && !done(); ++attempt) work();
    QVERIFY(done());
}

void insist_on_member(const customer_choice& customer, const host::control& search, const QString& text) {
    insist([&] { return customer.served().has_value(); }, [&] { user::enter(search, text); });
}

void insist_on_commission(kdr_u_dw& commissions, const std::function<void()>& credit) {
    insist([&] { return commissions.row_count() == 1 && commissions.item_number(1, u"percent_money") > 0; },
           [&] {
               // Rows of an earlier try have to go, or a second credit could leave two, and the
               // condition wants exactly one.
               commissions.reset();
               credit();
           });
}

void fill_cart() {
    desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    insist_on_member(page().customer, page().sle_member, "18628692784");
    const auto lines = [] { return page().dw_syjz_1.row_count(); };
    insist([&] { return lines() == 1; }, [] { enter_code("2100000024797"); });
    insist([&] { return lines() == 2; }, [] { enter_code("M001"); });
    insist_on_commission(page().dw_sy_tc, [] { commission(1, "周子豪"); });
    type_into(page().sle_youhui, "2.50");
}

void sell(const confirm& confirm) {
    fill_cart();
    insist([] { return page().dw_syjz_1.row_count() == 0; },
           [&] { at_checkout([&] { pay(*host::the<w_syqt_syjz>(), confirm); }); });
}

void pay(payment_dialog& dialog, const confirm& confirm) {
    // Without this text nothing is paid: the cart keeps its rows, and sell() opens the checkout
    // again.
    if (dialog.st_yhq.text().isEmpty())
        return;
    user::click(dialog.st_yhq);
    user::double_click(dialog.dw_yhq, 300, 150);
    user::type("888888");
    // Only Return is handed over, so a repeated press neither chooses the coupon nor types the
    // digits again.
    confirm([] { user::press(Qt::Key_Return); });
}
