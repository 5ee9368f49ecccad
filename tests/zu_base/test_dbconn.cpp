/*
 * Tests how the program connects to its two databases, what it says when that fails, and what it
 * logs or shows when a statement fails later. A real server is started once and shared by the
 * slots; init puts back its settings and cleanup closes both connections. Slots change a copy of
 * shop_, hand it over with set_installation and then connect with f_condb, which ends the program
 * on a fault, or f_connectagain, which returns the fault as text. Ending the program is replaced
 * by setting halted_. A cut_proxy stands in for an unreliable network.
 */
#include <QtTest>

#include "host/object/script_error.h"
#include "host/system/registry.h"
#include "host/value/text.h"
#include "host/window/window.h"
#include "kerv/globals.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"
#include "zu_base/dbconn/f_condb.h"
#include "zu_base/dwservices/kdr_u_dw.h"

namespace {

class w_list : public host::window {
public:
    w_list() : window{{.width = 2000, .height = 1200}} {}
    kdr_u_dw dw{*this, {.x = 0, .y = 0, .width = 900, .height = 800}};
};

// A log that can't be opened gives an empty list. The line break at the end of the log adds one
// empty entry to the result.
QStringList log_lines() {
    QFile log{"error.log"};
    return log.open(QIODevice::ReadOnly) ? QString::fromUtf8(log.readAll()).split("\n") : QStringList{};
}

}  // namespace

class test_dbconn : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        shop_ = demonstration_shop();
        // The log is opened by a bare file name, so it lands in the folder that is current.
        QVERIFY(QDir::setCurrent(folder_.path()));
        // This replacement returns, unlike a real end of the program. The functions under test
        // then leave by a script_error, which the slots expect along with the flag.
        host::set_halt([this] { halted_ = true; });
    }
    void init() {
        host::set_installation(shop_);
        halted_ = false;
    }
    void cleanup() {
        // Runs after each slot and each data row: connecting must not leave the server's name in
        // the registry under either database.
        for (const char* name : {"store", "store2"}) {
            QString left;
            QVERIFY(
                !host::registry_get(QString{"HKEY_CURRENT_USER\\software\\ODBC\\ODBC.INI\\"} + name, "SERVER", left));
        }
        sqlca.disconnect();
        sqlca2.disconnect();
    }

    void starts_beside_tables_of_other_programs() {
        f_connectagain();
        // A MyISAM table can't be rolled back, but this one must bring no message, unlike
        // kt_order_recharge below, which stops the program.
        QVERIFY(sqlca.execute("CREATE TABLE store.kt_area (id int) ENGINE = MyISAM") && sqlca.commit());
        message_recorder messages;
        f_condb();
        QVERIFY(messages.shown().empty());
    }

    /// Reads again as often as the user wants, and not without asking.
    void reads_what_is_needed() {
        message_recorder messages;
        int tries = 0;
        f_read_surely("公司设置", [&] { return ++tries == 3; });
        QCOMPARE(tries, 3);
        // Answer 1 reads again and answer 2 gives up, so tries goes from 3 to 5.
        messages.answer({1, 2});
        QVERIFY_EXCEPTION_THROWN(f_read_surely("公司设置", [&] { return ++tries == 0; }), host::script_error);
        QCOMPARE(tries, 5);
        QVERIFY(halted_);
        // One message for each failed read: the first two of the reading that succeeded, and both
        // of the one that was given up.
        QVERIFY(messages.take().filter("公司设置").size() == 4);

        halted_ = false;
        messages.answer({1, 2});
        // With a text as third argument, giving up is no reason to end the program: the call
        // returns after two more tries.
        f_read_surely("小票抬头", [&] { return ++tries == 0; }, "没有抬头");
        QCOMPARE(tries, 7);
        QVERIFY(!halted_);
    }

    void logs_what_lists_report() {
        f_condb();
        QVERIFY(!halted_);
        // With the time standing still, both entries in the log come out the same and can be
        // compared as whole lines.
        host::set_clock([] { return QDateTime{{2022, 6, 5}, {14, 3, 27}}; });
        host::open<w_list>();
        kdr_u_dw& dw = host::the<w_list>()->dw;
        dw.create(
            "table(column=(type=long name=id dbname=\"id\" key=yes) column=(type=char(40) name=phone dbname=\"phone\")"
            " column=(type=char(80) name=password dbname=\"password\") update=\"store.kt_employee\")");
        dw.set_transaction(sqlca);
        // The same row is refused twice as a duplicate, to see that the second entry is added to
        // the log and does not replace the first.
        for (const char* text : {"first", "second"}) {
            dw.reset();
            dw.insert_row();
            dw.set_item(1, u"phone", "13900000102");
            dw.set_item(1, u"password", "15747e7a413544cd821c3ee7efbb04bd");
            QVERIFY2(dw.update() != 1, text);
        }
        const QStringList lines = log_lines();
        QCOMPARE(lines.size(), 5);
        QVERIFY2(
            lines[0].startsWith("2022/06/05 14:03:27 错误码: 1062 错误信息: ") && lines[0].contains("Duplicate entry"),
            qPrintable(lines[0]));
        // An entry is a line followed by an empty one; the last empty text comes from splitting
        // after the final line break.
        QCOMPARE(lines, (QStringList{lines[0], "", lines[0], "", ""}));
        // The message of the server may quote values of the row, but the password must not get
        // into the log.
        QVERIFY(!lines[0].contains("15f3d57e"));

        // When the log can't be written, no message says so.
        QVERIFY(QFile::remove("error.log") && QDir{}.mkdir("error.log"));
        message_recorder messages;
        // The row from the second round is still waiting to be saved, so this update fails in the
        // same way.
        QVERIFY(dw.update() != 1);
        QVERIFY(messages.shown().empty());
        sqlca.rollback();
        host::close(*host::the<w_list>());
        // Hands the time back, which would otherwise stand still for the later slots.
        host::set_clock({});
    }

    /// The list itself says what it could not read.
    void says_no_more_of_an_outage_than_the_list() {
        // Lies between the program and the server. The changed port sends the connections through
        // it, so it can break them at will.
        cut_proxy proxy{shop_.port};
        auto settings = shop_;
        settings.port = proxy.port();
        host::set_installation(settings);
        f_condb();
        host::open<w_list>();
        kdr_u_dw& dw = host::the<w_list>()->dw;
        dw.create("table(column=(type=long name=id dbname=\"id\") select=\"SELECT id FROM store.kt_employee\")");
        dw.set_transaction(sqlca);
        proxy.cut(1, cut_proxy::before);
        message_recorder messages;
        // The connection is cut once while the server can still be reached: the rows must arrive
        // all the same, and without a message.
        QVERIFY(dw.retrieve() > 0);
        QVERIFY(messages.shown().empty());

        proxy.set_reachable(false);
        QCOMPARE(dw.retrieve(), -1);
        // Runs what was put off until later, so that a message posted during retrieve would have
        // appeared before the check.
        host::run_posted();
        QVERIFY(messages.shown().empty());
        QVERIFY(dw.read_failed());
        host::close(*host::the<w_list>());
    }

    void encrypts_the_connection_data() {
        // An empty message means that the connection must succeed; otherwise the fault has to
        // contain it. Where trusted is false, the authority is emptied and the certificate can't
        // be checked against it.
        QTest::addColumn<QString>("server");
        QTest::addColumn<QString>("encryption");
        QTest::addColumn<bool>("trusted");
        QTest::addColumn<QString>("message");
        QTest::newRow("this computer") << "127.0.0.1"
                                       << "auto" << false << "";
        // This address leads here, too, but the certificate is for another one.
        QTest::newRow("a stranger") << "0.0.0.0"
                                    << "auto" << true << "不是为 0.0.0.0 签发的";
        QTest::newRow("a stranger, by wish") << "0.0.0.0"
                                             << "no" << true << "";
        QTest::newRow("known") << "127.0.0.1"
                               << "yes" << true << "";
        QTest::newRow("unknown CA") << "127.0.0.1"
                                    << "yes" << false << "authority";
        QTest::newRow("none offered") << "proxy"
                                      << "yes" << true << "服务器不提供加密的连接";
        QTest::newRow("none offered, none wanted") << "proxy"
                                                   << "no" << true << "";
        QTest::newRow("required") << "required"
                                  << "no" << true << "encryption = yes";
    }
    void encrypts_the_connection() {
        QFETCH(QString, server);
        QFETCH(QString, encryption);
        QFETCH(bool, trusted);
        QFETCH(QString, message);
        auto settings = shop_;
        settings.encryption = encryption;
        if (!trusted)
            settings.authority = "";
        cut_proxy proxy{shop_.port};
        // Matters just for the rows that go through the proxy: to them the server seems to offer
        // no encryption.
        proxy.hide_encryption();
        if (server == "proxy") {
            settings.port = proxy.port();
        } else if (server == "required") {
            // The account has to be created over a working connection with the usual settings,
            // before the changed ones are set below.
            f_condb();
            QVERIFY(sqlca.execute("CREATE USER careful@'127.0.0.1' IDENTIFIED BY 'x' REQUIRE SSL") && sqlca.commit());
            settings.account = "careful";
            settings.password = "x";
        } else {
            settings.server = server;
        }
        host::set_installation(settings);
        const QString fault = f_connectagain();
        QVERIFY2(fault.isEmpty() == message.isEmpty() && fault.contains(message), qPrintable(fault));
        // After a refused connection there is nothing left to ask for its cipher.
        if (!message.isEmpty())
            return;
        QString name, cipher;
        QVERIFY(sqlca.select_into("SHOW STATUS LIKE 'Ssl_cipher'", {}, name, cipher));
        // The cipher is empty on a connection that is not encrypted. Of the rows that get here,
        // those with yes must have one; auto on this computer and no must not.
        QCOMPARE(cipher.isEmpty(), encryption != "yes");
    }

    void says_how_to_unblock_this_computer() {
        cut_proxy proxy{shop_.port};
        proxy.block();
        proxy.set_reachable(false);
        auto settings = shop_;
        settings.port = proxy.port();
        // The advice must be the same whether or not encryption is asked for, and must name the
        // address that the server has blocked.
        for (const char* encryption : {"yes", "no"}) {
            settings.encryption = encryption;
            host::set_installation(settings);
            const QString fault = f_connectagain();
            QVERIFY2(fault.contains("10.0.0.7") && fault.endsWith("执行 mariadb-admin flush-hosts。"),
                     qPrintable(fault));
        }
    }

    void ends_the_program_when_it_cannot_connect_data() {
        using change = std::function<void(host::settings&)>;
        QTest::addColumn<QString>("before");
        QTest::addColumn<change>("change");
        QTest::addColumn<QString>("reason");
        // Fills the columns in their own order, which is not that of the parameters: the statement
        // comes last here because most rows need none.
        const auto row = [](const char* name, const change& change, const char* reason, const char* before = "") {
            QTest::newRow(name) << before << change << reason;
        };
        // The line number refers to the settings file written below, where the first line is a
        // comment that names a port as well and must be passed over.
        row("no server", [](auto& s) { s.port = 1; }, "第 2 行 port");
        row("none named", [](auto& s) { s.server = ""; }, "没有填写服务器");
        row("unknown driver", [](auto& s) { s.driver = "nowhere.so"; }, "“nowhere.so”");
        // Names the settings file itself as the authority, a file that exists but holds no
        // certificate.
        row("no certificate", [](auto& s) { s.encryption = "yes", s.authority = "settings.ini"; }, "里没有证书");
        row("wrong password", [](auto& s) { s.account = "stranger"; }, "account，第 3 行 password");
        row(
            "no rights", [](auto& s) { s.account = "new", s.password = "x"; }, "没有使用数据库 store 的权限",
            "CREATE USER new@'127.0.0.1' IDENTIFIED BY 'x'");
        // The statements of this and the next rows stay in force on the shared server. Dropping a
        // database therefore comes last, in the last slot.
        row(
            "rows without a rollback", [](auto&) {}, "改为 InnoDB：kt_order_recharge",
            "ALTER TABLE store2.kt_order_recharge ENGINE = MyISAM");
        row("a copy that only reads", [](auto&) {}, "只供读取", "SET GLOBAL read_only = 1");
        row("no second database", [](auto&) {}, "没有数据库 store2", "DROP DATABASE store2");
    }
    void ends_the_program_when_it_cannot_connect() {
        QFETCH(QString, before);
        QFETCH(std::function<void(host::settings&)>, change);
        QFETCH(QString, reason);
        if (!before.isEmpty()) {
            // Connects with the usual settings to prepare the server, then closes both connections
            // so that f_condb starts afresh with the changed ones.
            f_connectagain();
            QVERIFY(sqlca.execute(before) && sqlca.commit());
            sqlca.disconnect();
            sqlca2.disconnect();
        }

        auto settings = shop_;
        change(settings);
        host::set_installation(settings);
        QFile file{folder_.filePath("settings.ini")};
        // The file supplies the line numbers for the message; the values used for connecting come
        // from set_installation.
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write("# port = 1\nport=2\npassword = x\n"));
        file.close();
        qputenv("SHOP_SETTINGS", file.fileName().toUtf8());
        message_recorder messages;
        QVERIFY_EXCEPTION_THROWN(f_condb(), host::script_error);
        QVERIFY(halted_);
        QCOMPARE(messages.shown().size(), 1u);
        const auto& message = messages.shown().front();
        QCOMPARE(message.title, "警告");
        QCOMPARE(message.icon, host::icon::stop_sign);
        QVERIFY2(message.text.startsWith("连接数据库出错！\r\n") && message.text.contains(reason),
                 qPrintable(message.text));
        // The message quotes settings by name and line, but must not show the password.
        QVERIFY(!message.text.contains(shop_.password));
    }

private:
    const QTemporaryDir folder_;
    host::settings shop_;
    bool halted_ = false;
};

QTEST_MAIN(test_dbconn)
#include "test_dbconn.moc"
