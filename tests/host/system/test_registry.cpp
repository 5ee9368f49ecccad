#include <sys/file.h>

#include <QtTest>

#include "host/system/registry.h"

using host::registry_delete;
using host::registry_get;
using host::registry_set;

constexpr auto shop = "HKEY_CURRENT_USER\\software\\kerv";
constexpr auto source = "HKEY_CURRENT_USER\\software\\ODBC\\ODBC.INI\\store";

class test_registry : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        if (!qEnvironmentVariableIsSet("SHOP_TEST_WRITER"))
            qputenv("XDG_CONFIG_HOME", folder_.path().toUtf8());
    }

    void keeps_preferences();
    void two_programs_write_at_once();
    void waits_a_second_for_one_that_hangs();
    void fails_in_silence();
    void keeps_data_sources_to_itself();

private:
    QTemporaryDir folder_;
};

void test_registry::keeps_preferences() {
    QString text = "before";
    QVERIFY(!registry_get(shop, "uid", text));
    QCOMPARE(text, "before");

    for (const QString value : {"13800000000", "请输入账号", "a, \"b\"; @c=%d\\", ""}) {
        QVERIFY(registry_set(shop, "uid", value));
        QVERIFY(registry_get("hkey_current_user\\Software\\KERV", "UID", text));
        QCOMPARE(text, value);
    }
    registry_set(shop, "pf", "2");
    QVERIFY(registry_delete(shop, "uid"));
    QVERIFY(!registry_get(shop, "uid", text) && registry_get(shop, "pf", text));
    QVERIFY(registry_delete(shop, ""));
    QVERIFY(!registry_get(shop, "pf", text));
}

void test_registry::two_programs_write_at_once() {
    if (const int writer = qEnvironmentVariableIntValue("SHOP_TEST_WRITER")) {
        for (int i = 0; i < 20; ++i) registry_set(shop, QString{"%1_%2"}.arg(writer).arg(i), "x");
        return;
    }
    QProcess writers[3];
    for (int i = 0; i < 3; ++i) {
        auto environment = QProcessEnvironment::systemEnvironment();
        environment.insert("SHOP_TEST_WRITER", QString::number(i + 1));
        writers[i].setProcessEnvironment(environment);
        writers[i].start(QCoreApplication::applicationFilePath(), {"two_programs_write_at_once"});
    }
    for (auto& writer : writers) QVERIFY(writer.waitForFinished() && writer.exitCode() == 0);
    QString text;
    for (int writer = 1; writer <= 3; ++writer)
        for (int i = 0; i < 20; ++i) QVERIFY(registry_get(shop, QString{"%1_%2"}.arg(writer).arg(i), text));
}

void test_registry::waits_a_second_for_one_that_hangs() {
    // The locks that another program holds while it writes.
    QFile turn{folder_.filePath("shop/registry.turn")};
    QVERIFY(turn.open(QFile::WriteOnly) && flock(turn.handle(), LOCK_EX) == 0);
    QLockFile qt_lock{folder_.filePath("shop/registry.ini.lock")};
    QVERIFY(qt_lock.lock());
    QElapsedTimer time;
    time.start();
    for (const char* name : {"sk_print", "ck_print", "jf_print"}) QVERIFY(registry_set(shop, name, "t"));
    QVERIFY2(time.elapsed() < 2000, qPrintable(QString::number(time.elapsed())));
    QString text;
    QVERIFY(registry_get(shop, "jf_print", text));
}

void test_registry::fails_in_silence() {
    qputenv("XDG_CONFIG_HOME", "/proc/nowhere");
    const auto restore = qScopeGuard([this] { qputenv("XDG_CONFIG_HOME", folder_.path().toUtf8()); });
    QString text = "before";
    QVERIFY(!registry_set(shop, "uid", "x") && !registry_get(shop, "uid", text));
    QCOMPARE(text, "before");
}

void test_registry::keeps_data_sources_to_itself() {
    QString text = "before";
    QVERIFY(!registry_get(source, "SERVER", text));
    for (const QString server : {"one.example.com", "two.example.com"}) {
        QVERIFY(registry_set(source, "SERVER", server));
        QVERIFY(registry_set(QString{source} + "2", "SERVER", "other"));
        QVERIFY(registry_get(source, "server", text));
        QCOMPARE(text, server);
    }
    QVERIFY(registry_delete(source, ""));
    text = "before";
    QVERIFY(!registry_get(source, "SERVER", text));
    QCOMPARE(text, "before");
    QVERIFY(registry_get(QString{source} + "2", "SERVER", text));
    QFile preferences{folder_.filePath("shop/registry.ini")};
    QVERIFY(!preferences.open(QIODevice::ReadOnly) || !preferences.readAll().contains("example.com"));
}

QTEST_GUILESS_MAIN(test_registry)
#include "test_registry.moc"
