#include <QtTest>

#include "host/system/printers.h"
#include "host/system/registry.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "tests/host/database/server.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using namespace sale_page;

namespace {

/// Works until it is done, as somebody does whose line breaks in between.
void insist(const std::function<bool()>& done, const std::function<void()>& work) {
    for (int attempt = 0; attempt < 3 && !done(); ++attempt) work();
    QVERIFY(done());
}

/// Confirms until the cashier is told that all is stored.
using confirm = std::function<void(const std::function<void()>& press)>;

void insist_on_commission(kdr_u_dw& commissions, const std::function<void()>& credit) {
    insist([&] { return commissions.row_count() == 1 && commissions.item_number(1, u"percent_money") > 0; },
           [&] {
               commissions.reset();
               credit();
           });
}

/// Goods and a service for a member, with a discount and a commission.
void fill_cart() {
    desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    insist([] { return page().customer.who() == customer::kind::member; }, [] { serve("18628692784"); });
    const auto lines = [] { return page().dw_syjz_1.row_count(); };
    insist([&] { return lines() == 1; }, [] { scan("2100000024797"); });
    insist([&] { return lines() == 2; }, [] { scan("M001"); });
    insist_on_commission(page().dw_sy_tc, [] { sale_page::commission(1, "周子豪"); });
    type_into(page().sle_youhui, "2.50");
}

/// From the balance and with a coupon.
void pay(payment_dialog& dialog, const confirm& confirm) {
    if (dialog.st_yhq.text().isEmpty())
        return;
    user::click(dialog.st_yhq);
    user::double_click(dialog.dw_yhq, 300, 150);
    user::type("888888");
    confirm([] { user::press(Qt::Key_Return); });
}

void sell(const confirm& confirm) {
    fill_cart();
    insist([] { return page().dw_syjz_1.row_count() == 0; },
           [&] { at_checkout([&] { pay(*host::the<w_syqt_syjz>(), confirm); }); });
}

void suspend(const confirm& confirm) {
    fill_cart();
    confirm([] { user::click(page().cb_gd); });
}

/// Two of one card and one of another.
void use_cards(const confirm& confirm) {
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
    insist([&] { return page.customer.who() == customer::kind::member; },
           [&] {
               type_into(page.sle_ckkj_member, "V000029");
               user::press(Qt::Key_Return);
           });
    for (const auto key : {Qt::Key_Return, Qt::Key_Return, Qt::Key_Down, Qt::Key_Return}) user::press(key);
    insist_on_commission(page.dw_ckkj_tc, [&] {
        desk::credit<w_syqt_tc_ckkj>([&] { desk::click_row(page.dw_ckkj_01, 1, "p_ygtc"); }, "周子豪");
    });
    confirm([&] { user::click(page.cb_ckkj); });
}

/// For goods and a service.
void exchange_points(const confirm& confirm) {
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
    insist([&] { return page.customer.who() == customer::kind::member; },
           [&] {
               type_into(page.sle_jfdh_member, "18628692784");
               user::press(Qt::Key_Return);
           });
    long lines = 0;
    for (const char* code : {"2100000076598", "M001"}) {
        ++lines;
        insist([&] { return page.dw_jfdh_01.row_count() == lines; },
               [&] {
                   type_into(page.sle_sp_jfdh_find, code);
                   user::press(Qt::Key_Return);
               });
    }
    confirm([&] { user::click(page.cb_jfdh_sk); });
}

void sell_amount(const confirm& confirm) {
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
    insist([&] { return page.customer.who() == customer::kind::member; },
           [&] {
               type_into(page.sle_kssy_member, "18628692784");
               user::press(Qt::Key_Return);
           });
    type_into(page.em_xf_jine, "200");
    insist_on_commission(page.dw_kssy_tc,
                         [&] { desk::credit<w_syqt_tc_kssy>([&] { user::click(page.cb_1); }, "周子豪"); });
    type_into(page.sle_kssy_youhui, "2.50");
    insist([&] { return !page.unsaved(); },
           [&] {
               desk::work_in<w_syqt_kssy>([&] { user::click(page.cb_kssy_sk); },
                                          [&](auto& dialog) { pay(dialog, confirm); });
           });
}

void recharge_account(const confirm& confirm) {
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
    insist([&] { return page.customer.who() == customer::kind::member; },
           [&] {
               type_into(page.sle_cz, "18628692784");
               user::press(Qt::Key_Return);
           });
    type_into(page.em_cz_jine, "200");
    type_into(page.em_zs_jine, "50");
    insist_on_commission(page.dw_cz_tc, [&] { desk::credit<w_syqt_tc_cz>([&] { user::click(page.cb_3); }, "周子豪"); });
    desk::work_in<w_syqt_cz>([&] { user::click(page.cb_cz_sk); },
                             [&](auto&) { confirm([] { user::press(Qt::Key_Return); }); });
}

struct settlement {
    const char* name;
    void (*settle)(const confirm& confirm);
    QStringList tables;  ///< that it writes
};
const settlement settlements[] = {
    {"sale",
     sell,
     {"kt_member", "kt_member_card", "kt_member_coupon", "kt_member_score_record", "kt_order_product",
      "kt_order_product_info", "kt_order_product_percent", "kt_product_stock"}},
    {"suspended sale", suspend, {"kt_order_product", "kt_order_product_info", "kt_order_product_percent"}},
    {"quick sale",
     sell_amount,
     {"kt_member", "kt_member_coupon", "kt_member_score_record", "kt_order_product", "kt_order_product_info",
      "kt_order_product_percent"}},
    {"recharge",
     recharge_account,
     {"kt_member", "kt_member_score_record", "kt_order_recharge", "kt_order_recharge_percent"}},
    {"use of cards",
     use_cards,
     {"kt_member_card", "kt_order_consume_card", "kt_order_consume_card_detail", "kt_order_consume_card_percent"}},
    {"exchange of points",
     exchange_points,
     {"kt_member", "kt_member_card", "kt_member_score_record", "kt_order_product", "kt_order_product_info",
      "kt_product_stock"}},
};

}  // namespace

/// Whatever becomes of the line: a settlement is stored whole and reported as done, or not at all and reported as
/// failed, and can be confirmed again at once.
class test_broken_line : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        books_->run("UPDATE store.kt_member SET stay_money = 100000, stay_score = 100000 WHERE id = 5");
        books_->run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "SELECT 1, 5, 100, 15, '2099-12-29' FROM seq_1_to_400");
        books_->run("DELETE FROM store.kt_member_card WHERE member_id = 29");
        books_->run(
            "INSERT INTO store.kt_member_card (company_id, member_id, product_id, card_name, card_money) "
            "VALUES (1, 29, 1, '剪发', 30), (1, 29, 2, '护理', 50)");
        QVERIFY(folder_.isValid() && QDir::setCurrent(folder_.path()));
        host::print_to_file(receipt_, 58);
        for (const char* receipt : {"sk_print", "kssk_print", "cz_print", "ck_print", "jf_print"})
            host::registry_set(preferences, receipt, "t");
        open();
    }
    void cleanupTestCase() { till_.reset(); }

    void is_stored_once_data() {
        QTest::addColumn<settlement>("what");
        QTest::addColumn<cut_proxy::moment>("moment");
        for (const auto& what : settlements)
            for (const auto& [name, moment] :
                 {std::pair{"unsent", cut_proxy::before_unheard}, {"unanswered", cut_proxy::after}})
                QTest::addRow("%s, %s", what.name, name) << what << moment;
    }
    /// The line breaks at each statement in turn, from the search for the customer to COMMIT.
    void is_stored_once() {
        QFETCH(settlement, what);
        QFETCH(cut_proxy::moment, moment);
        const auto settle = [&] {
            books_->run("UPDATE store.kt_member_card SET surplus_count = 9, use_count = 0 WHERE member_id = 29");
            books_->changes();
            const auto before = till_->line.requests().size();
            what.settle([this](const auto& press) { confirm_until_stored(press); });
            return static_cast<int>(till_->line.requests().size() - before);
        };
        // A receipt is as long as what it says.
        const auto length = [&] {
            QFile pdf{receipt_};
            const QString text = pdf.open(QFile::ReadOnly) ? QString::fromLatin1(pdf.readAll()) : "";
            pdf.remove();
            return QRegularExpression{"MediaBox \\[.*?\\]"}.match(text).captured();
        };
        settle();
        const auto whole = books_->changes();
        QStringList tables;
        for (const QString& change : whole) tables += change.section(QRegularExpression{"[. ]"}, 0, 0);
        tables.removeDuplicates();
        QCOMPARE(tables, what.tables);
        const QString paper = length();

        for (int request = 1, requests = 1; requests >= request; ++request) {
            till_->line.cut(request, moment);
            requests = settle();
            till_->line.cut(0, moment);
            const auto changes = books_->changes();
            QVERIFY2(changes == whole, qPrintable(QString::number(request) + ": " + changes.join(", ")));
            QCOMPARE(QString::number(request) + length(), QString::number(request) + paper);
        }
    }

    /// At one statement the line goes dead, and neither side is told.
    void goes_on_after_silence_data() {
        QTest::addColumn<QByteArray>("statement");
        for (const char* statement : {"SELECT", "INSERT", "UPDATE store2.kt_product_stock", "COMMIT"})
            QTest::newRow(statement) << QByteArray{statement};
    }
    void goes_on_after_silence() {
        QFETCH(QByteArray, statement);
        books_->changes();
        const int request = request_of(statement);
        const auto whole = books_->changes();
        sell([&](const auto& press) {
            wait_a_second_at_most();
            till_->line.cut(request, cut_proxy::silent);
            press();
            // Before anything is written, nothing is lost with the line.
            if (statement != "SELECT" && statement != "INSERT") {
                QVERIFY(messages_.take().value(0).startsWith("收款失败"));
                QCOMPARE(books_->changes(), QStringList{});
                press();
            }
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        });
        QCOMPARE(books_->changes(), whole);
    }

    void asks_when_nobody_can_know_data() {
        QTest::addColumn<cut_proxy::moment>("moment");
        QTest::addColumn<bool>("patient");
        QTest::newRow("stored, asks again") << cut_proxy::after << true;
        QTest::newRow("stored, gives up") << cut_proxy::after << false;
        QTest::newRow("lost, asks again") << cut_proxy::before << true;
        QTest::newRow("lost, gives up") << cut_proxy::before << false;
    }
    /// COMMIT has no answer, and for a while the server is out of reach.
    void asks_when_nobody_can_know() {
        QFETCH(cut_proxy::moment, moment);
        QFETCH(bool, patient);
        const bool stored = moment == cut_proxy::after;
        const QString question =
            "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n"
            "请检查网络，然后按“确定”再次查询。\r\n"
            "按“取消”不再查询：请先核对单据，再决定是否重做。";

        const int commit = request_of("COMMIT");
        books_->changes();
        QFile::remove("error.log");

        sell([&](const auto& press) {
            till_->line.cut(commit, moment, true);
            messages_.answer({patient ? 1 : 2});
            messages_.meanwhile = [this] { till_->line.set_reachable(true); };
            press();
            messages_.meanwhile = [] {};
            QStringList told{question};
            if (patient)
                told += stored ? "收款成功 ..." : "收款失败，错误码 07 ...";
            QCOMPARE(messages_.take(), told);

            // Who gives up finds the order among the documents, or does not. So does the administrator.
            QFile log{"error.log"};
            QVERIFY(log.open(QFile::ReadOnly));
            const auto entry = host::from_code_page(log.readAll()).trimmed().split(" 提交结果未知，查询: ");
            QVERIFY(QDateTime::fromString(entry.at(0), "yyyy/MM/dd hh:mm:ss").isValid());
            QCOMPARE(books_->read(entry.at(1).section(';', 0, 0)), stored ? "1" : "");
            QCOMPARE(books_->changes().isEmpty(), !stored);
            if (!stored)
                confirm_until_stored(press);
            else if (!patient)
                host::the<w_index_syqt>()->st_new.clicked();
        });
    }

    void prints_no_half_receipt() {
        const int commit = request_of("COMMIT");
        QVERIFY(QFile::remove(receipt_));
        sell([&](const auto& press) {
            till_->line.cut(commit + 2, cut_proxy::before, true);
            press();
            till_->line.set_reachable(true);
            const auto told = messages_.take();
            QVERIFY(told.contains("收款成功 ..."));
            QVERIFY(told.contains("小票资料读取失败，请到【单据管理】重新打印 ..."));
        });
        QVERIFY(!QFile::exists(receipt_));
    }

private:
    /// The first one that begins so, counted from the click that confirms a sale.
    int request_of(const QByteArray& statement) {
        std::vector<QByteArray> requests;
        sell([&](const auto& press) {
            const auto before = till_->line.requests().size();
            press();
            requests = till_->line.requests();
            requests.erase(requests.begin(), requests.begin() + before);
        });
        messages_.take();
        const auto begins_so = [&](const QByteArray& request) { return request.startsWith(statement); };
        return std::ranges::find_if(requests, begins_so) - requests.begin() + 1;
    }
    /// For an answer; the program itself has more patience.
    void wait_a_second_at_most() {
        sqlca.disconnect();
        sqlca2.disconnect();
        for (const auto& [one, database] : {std::pair{&sqlca, "store"}, {&sqlca2, "store2"}}) {
            describe(*one, database, till_->line.port());
            one->dbparm.insert(one->dbparm.indexOf("SERVER"), "READ_TIMEOUT=1;");
            WORKS(*one, connect());
        }
    }
    void confirm_until_stored(const std::function<void()>& press) {
        for (int attempt = 1; attempt < 3; ++attempt) {
            messages_.take();
            press();
            const auto told = messages_.take();
            QVERIFY(!told.isEmpty());
            if (told.last().endsWith("成功 ..."))
                return;
            QCOMPARE(books_->changes(), QStringList{});
        }
        QFAIL("not stored");
    }

    const QTemporaryDir folder_;
    const QString receipt_ = folder_.filePath("receipt.pdf");
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_broken_line)
#include "test_broken_line.moc"
