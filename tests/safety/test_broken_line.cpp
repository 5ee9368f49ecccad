#include <QtTest>

#include "host/value/text.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "tests/support/interrupted_till.h"
#include "tests/support/sale_page.h"

const QString cut_off = "与服务器的连接中断，本次操作没有保存，金额、积分等都没有变动。\r\n请检查网络，然后再试一次。";

/// The line goes dead without a word, or stays away for a while.
class test_broken_line : public QObject {
    Q_OBJECT

private slots:
    void initTestCase_data() {
        QTest::addColumn<bool>("encrypted");
        QTest::newRow("plain") << false;
        QTest::newRow("encrypted") << true;
    }
    void initTestCase() { till_.emplace(); }
    void init() {
        QFETCH_GLOBAL(bool, encrypted);
        till_->connect(encrypted);
    }
    void cleanupTestCase() { till_.reset(); }

    /// At one statement the line goes dead, and neither side is told.
    void goes_on_after_silence_data() {
        QTest::addColumn<QByteArray>("statement");
        for (const char* statement : {"SELECT", "INSERT", "UPDATE store2.kt_product_stock", "COMMIT"})
            QTest::newRow(statement) << QByteArray{statement};
    }
    void goes_on_after_silence() {
        QFETCH(QByteArray, statement);
        QFETCH_GLOBAL(bool, encrypted);
        till_->books.changes();
        sell([](const auto& press) { press(); });
        const auto whole = till_->books.changes();
        till_->messages.take();
        sell([&](const auto& press) {
            till_->connect(encrypted, 1);
            till_->line().cut_at(statement, cut_proxy::silent);
            press();
            // Before anything is written, nothing is lost with the line.
            if (statement != "SELECT" && statement != "INSERT") {
                const auto told = till_->messages.take();
                QVERIFY2(told.size() == 1 && told[0].startsWith("收款失败") && told[0].endsWith(cut_off),
                         qPrintable(told.join('|')));
                QCOMPARE(till_->books.changes(), QStringList{});
                press();
            }
            QCOMPARE(till_->messages.take(), QStringList{"收款成功 ..."});
        });
        QCOMPARE(till_->books.changes(), whole);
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
            "按“取消”以后再查询：查清之前不会保存其他内容。";

        till_->books.changes();
        QFile::remove("error.log");

        sell([&](const auto& press) {
            till_->line().cut_at("COMMIT", moment, true);
            till_->messages.answer({patient ? 1 : 2});
            till_->messages.meanwhile = [this] { till_->line().set_reachable(true); };
            press();
            till_->messages.meanwhile = [] {};
            QStringList told{question};
            if (patient)
                told += stored ? "收款成功 ..." : "收款失败，错误码 07 ...\r\n" + cut_off;
            QCOMPARE(till_->messages.take(), told);

            // The administrator finds the order, or does not.
            QFile log{"error.log"};
            QVERIFY(log.open(QFile::ReadOnly));
            const auto entry = host::from_code_page(log.readAll())
                                   .split("\r\n")
                                   .filter("提交结果未知")
                                   .value(0)
                                   .split(" 提交结果未知，查询: ");
            QVERIFY(QDateTime::fromString(entry.at(0), "yyyy/MM/dd hh:mm:ss").isValid());
            QCOMPARE(till_->books.read(entry.at(1).section(';', 0, 0)).isEmpty(), !stored);
            QCOMPARE(till_->books.changes().isEmpty(), !stored);
            if (!stored)
                till_->confirm_until_stored(press);
            if (!stored || patient)
                return;
            // The checkout still stands there, and so does its Enter. That the money is gone is no reason to ask for
            // other money.
            till_->books.run("UPDATE store.kt_member SET stay_money = 0 WHERE id = 5");
            press();
            const auto then = till_->messages.take();
            QVERIFY2(then.size() == 1 && then[0].startsWith("连接中断时的操作已经保存：\r\n收款 ") &&
                         then[0].contains(" 余额支付 ") && then[0].contains("单号 SP"),
                     qPrintable(then.join('|')));
            till_->books.run("UPDATE store.kt_member SET stay_money = 100000 WHERE id = 5");
            host::the<w_index_syqt>()->st_new.clicked();
        });
        QCOMPARE(sale_page::page().dw_syjz_1.row_count(), 0);
        till_->messages.answer({1});
        QVERIFY(host::operation::may_store(sqlca));
        till_->messages.take();
    }

    /// However often somebody presses Enter who was told that nobody knows.
    void gives_points_once() {
        host::open_sheet<w_index_member>();
        auto& centre = *host::the<w_index_member>();
        auto& page = centre.tab_1.tabpage_jf;
        centre.show_page(page);
        till_->books.changes();
        user::enter(page.sle_jf, "V000002");
        user::type("100");
        leave_in_doubt(cut_proxy::after, [] { user::press(Qt::Key_Return); });
        // He looks something up on another sheet.
        page.come_back();
        for (int enter = 0; enter < 3; ++enter) user::press(Qt::Key_Return);
        const auto told = till_->messages.take();
        QVERIFY2(told.filter("连接中断时的操作已经保存").size() == 3, qPrintable(told.join('|')));
        const auto changes = till_->books.changes();
        QVERIFY2(changes.contains("kt_member.stay_score +100"), qPrintable(changes.join(", ")));
        // The next 100 are others.
        till_->messages.answer({1});
        user::press(Qt::Key_Return);
        QVERIFY(till_->books.changes().contains("kt_member.stay_score +100"));
        till_->messages.take();
        host::close(centre);
    }

    /// Who had one use left has none now, and the cashier is told why.
    void tells_of_the_last_use_of_a_card() {
        till_->books.run(
            "UPDATE store.kt_member_card SET surplus_count = IF(id = (SELECT * FROM (SELECT MIN(id) FROM "
            "store.kt_member_card WHERE member_id = 29) first), 1, 0) WHERE member_id = 29");
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
        user::enter(page.sle_ckkj_member, "V000029");
        QCOMPARE(page.dw_ckkj_02.row_count(), 1);
        user::double_click(page.dw_ckkj_02, 100, 160);
        leave_in_doubt(cut_proxy::after, [&] { user::click(page.cb_ckkj); });
        user::click(host::the<w_index_syqt>()->st_new);
        till_->messages.take();
        user::enter(page.sle_ckkj_member, "V000029");
        const auto told = till_->messages.take();
        QVERIFY2(told.size() == 1 && told[0].startsWith("连接中断时的操作已经保存：\r\n次卡扣减 "),
                 qPrintable(told.join('|')));
        till_->messages.answer({1});
        QVERIFY(host::operation::may_store(sqlca));
        till_->messages.take();
    }

    void forgets_nobody_who_has_paid_data() {
        QTest::addColumn<cut_proxy::moment>("moment");
        QTest::newRow("stored") << cut_proxy::after;
        QTest::newRow("lost") << cut_proxy::before;
    }
    /// After a doubt the next customer pays the same, on the page as it stands.
    void forgets_nobody_who_has_paid() {
        QFETCH(cut_proxy::moment, moment);
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        const auto pay = [&] {
            desk::work_in<w_syqt_kssy>([&] { user::click(page.cb_kssy_sk); },
                                       [](auto& dialog) { user::click(dialog.cb_sk); });
        };
        user::click(page.cbx_sssy_sk);
        user::type_into(page.em_xf_jine, "50");
        leave_in_doubt(moment, pay);
        till_->messages.take();
        till_->books.changes();
        till_->messages.answer({1});
        pay();
        const bool stored = moment == cut_proxy::after;
        const auto told = till_->messages.take();
        QVERIFY2(
            told.size() == 2 && told[1] == "收款成功 ..." &&
                told[0].startsWith(stored ? "连接中断时的操作已经保存：\r\n收款 快速消费 散客 现金支付 50.00元，单号 SP"
                                          : "连接中断时的操作没有保存：\r\n收款 快速消费 散客 现金支付 50.00元\r\n"),
            qPrintable(told.join('|')));
        QVERIFY(!till_->books.changes().isEmpty() && !page.unsaved());
    }

    void prints_no_half_receipt() {
        sell([](const auto& press) { press(); });
        QVERIFY(QFile::remove(till_->receipt()));
        till_->messages.take();
        sell([&](const auto& press) {
            till_->line().cut_at("SELECT product_name, product_number", cut_proxy::before, true);
            press();
            till_->line().set_reachable(true);
            const auto told = till_->messages.take();
            QVERIFY(told.contains("收款成功 ..."));
            QVERIFY(told.contains("小票资料读取失败，请到【单据管理】重新打印 ..."));
        });
        QVERIFY(!QFile::exists(till_->receipt()));
    }

private:
    /// Its COMMIT has no answer, and the cashier gives up asking. Then the line is back.
    void leave_in_doubt(cut_proxy::moment moment, const std::function<void()>& work) {
        till_->line().cut_at("COMMIT", moment, true);
        till_->messages.answer({2});
        work();
        till_->line().set_reachable(true);
    }
    std::optional<interrupted_till> till_;
};

QTEST_MAIN(test_broken_line)
#include "test_broken_line.moc"
