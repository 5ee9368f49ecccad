/*
 * Makes sales while the line to the database is cut at a chosen statement, and checks that the
 * messages shown agree with what the books then hold. The tests share one till, which init()
 * connects again before each test and data row, once plain and once encrypted through the global
 * data table. books.changes() and messages.take() are read before a step to drop what came
 * earlier, and after it to judge that step alone. The callback given to sell() decides when to
 * press and what goes wrong first.
 */
#include <QtTest>

#include "tests/support/interrupted_till.h"
#include "tests/support/sale_page.h"

const QString connection_lost =
    "与服务器的连接中断，本次操作没有保存，金额、积分等都没有变动。\r\n请检查网络，然后再试一次。";

/// The connection breaks without an error, or the server is out of reach for a while.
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

    /// At one statement the connection goes silent: neither side gets an error.
    void goes_on_after_silence_data() {
        QTest::addColumn<QByteArray>("statement");
        for (const char* statement : {"SELECT", "INSERT", "UPDATE store2.kt_product_stock", "COMMIT"})
            QTest::newRow(statement) << QByteArray{statement};
    }
    void goes_on_after_silence() {
        QFETCH(QByteArray, statement);
        QFETCH_GLOBAL(bool, encrypted);
        // Drops earlier changes, so that whole holds those of one undisturbed sale, the measure
        // for the disturbed one below.
        till_->books.changes();
        sell([](const auto& press) { press(); });
        const auto whole = till_->books.changes();
        till_->messages.take();
        sell([&](const auto& press) {
            till_->connect(encrypted, 1);
            till_->line().cut_at(statement, cut_proxy::silent);
            press();
            // A connection that is lost before anything was written is replaced without a message.
            if (statement != "SELECT" && statement != "INSERT") {
                // A check that fails in here returns from the lambda only, not from the test.
                const auto shown = till_->messages.take();
                QVERIFY2(shown.size() == 1 && shown[0].startsWith("收款失败") && shown[0].endsWith(connection_lost),
                         qPrintable(shown.join('|')));
                QCOMPARE(till_->books.changes(), QStringList{});
                press();
            }
            QCOMPARE(till_->messages.take(), QStringList{"收款成功 ..."});
        });
        QCOMPARE(till_->books.changes(), whole);
    }

    void asks_when_nobody_can_know_data() {
        QTest::addColumn<cut_proxy::moment>("moment");
        QTest::newRow("stored") << cut_proxy::after;
        QTest::newRow("lost") << cut_proxy::before;
    }
    /// COMMIT has no answer, and for a while the server is out of reach.
    void asks_when_nobody_can_know() {
        QFETCH(cut_proxy::moment, moment);
        const bool stored = moment == cut_proxy::after;
        const QString question =
            "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n"
            "请检查网络，然后按“确定”再次查询。";

        till_->books.changes();
        // The log is read by its first matching line below, so an entry from an earlier run must
        // not be left.
        QFile::remove("error.log");

        sell([&](const auto& press) {
            till_->line().cut_at("COMMIT", moment, true);
            // The question appears while the server is away; the hook brings the server back, so
            // that asking again gets an answer.
            till_->messages.meanwhile = [this] { till_->line().set_reachable(true); };
            press();
            till_->messages.meanwhile = [] {};
            QCOMPARE(
                till_->messages.take(),
                (QStringList{question, stored ? "收款成功 ..." : "收款失败，错误码 07 ...\r\n" + connection_lost}));

            // error.log has a SELECT for the administrator, which finds the order only if it was stored.
            QFile log{"error.log"};
            QVERIFY(log.open(QFile::ReadOnly));
            const auto entry = QString::fromUtf8(log.readAll())
                                   .split("\n")
                                   .filter("提交结果未知")
                                   .value(0)
                                   .split(" 提交结果未知，查询: ");
            // The entry is split at the marker text: part 0 starts with a 19-character time, part
            // 1 is the SELECT up to its semicolon.
            QVERIFY(QDateTime::fromString(entry.at(0).first(19), "yyyy/MM/dd hh:mm:ss").isValid());
            QCOMPARE(till_->books.read(entry.at(1).section(';', 0, 0)).isEmpty(), !stored);
            QCOMPARE(till_->books.changes().isEmpty(), !stored);
            if (!stored)
                till_->confirm_until_stored(press);
        });
        // Whether stored at once or only after further presses, the sale must leave an empty cart.
        QCOMPARE(sale_page::page().dw_syjz_1.row_count(), 0);
    }

    void prints_no_half_receipt() {
        sell([](const auto& press) { press(); });
        // remove() is true only if the file was there, which proves that a normal sale prints one
        // and that its absence at the end means something.
        QVERIFY(QFile::remove(till_->receipt()));
        till_->messages.take();
        sell([&](const auto& press) {
            till_->line().cut_at("SELECT product_name, product_number", cut_proxy::before, true);
            press();
            till_->line().set_reachable(true);
            const auto shown = till_->messages.take();
            QVERIFY(shown.contains("收款成功 ..."));
            QVERIFY(shown.contains("小票资料读取失败，请到【单据管理】重新打印 ..."));
        });
        QVERIFY(!QFile::exists(till_->receipt()));
    }

private:
    std::optional<interrupted_till> till_;
};

QTEST_MAIN(test_broken_line)
#include "test_broken_line.moc"
