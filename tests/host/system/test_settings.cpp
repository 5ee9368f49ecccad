#include <QtTest>

#include "host/system/digest.h"
#include "host/system/settings.h"

class test_settings : public QObject {
    Q_OBJECT

private slots:
    void init() { path_ = folder_.filePath("settings"); }

    void reads_the_file();
    void reads_what_a_new_installation_begins_with();
    void names_file_and_line_of_a_fault();
    void refuses_a_file_that_others_may_read();
    void digests_in_the_installation_s_bytes();

private:
    void write(const QByteArray& text, QFile::Permissions more = {}) {
        QFile file{path_};
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(text);
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner | more);
    }
    QString fault() const {
        try {
            host::read_settings(path_);
            return {};
        } catch (const std::runtime_error& error) {
            return QString::fromUtf8(error.what());
        }
    }

    QTemporaryDir folder_;
    QString path_;
};

void test_settings::reads_the_file() {
    write("\xEF\xBB\xBF# 本店\n\nserver = db.example.com\r\n port=3306\npassword = a=b #1 \nsystem_title = 收银\n");
    const auto settings = host::read_settings(path_);
    QCOMPARE(settings.server, "db.example.com");
    QCOMPARE(settings.port, 3306);
    QCOMPARE(settings.password, "a=b #1");
    QCOMPARE(settings.system_title, "收银");
    QCOMPARE(settings.account, "root");
    QCOMPARE(settings.digest_salt, "qa_70968");
}

void test_settings::reads_what_a_new_installation_begins_with() {
    path_ = folder_.filePath("new/settings");
    host::make_settings(path_);
    QCOMPARE(fault(), "");
    QCOMPARE(host::read_settings(path_).server, "");
    write("server = x\n");
    host::make_settings(path_);
    QCOMPARE(host::read_settings(path_).server, "x");
}

void test_settings::names_file_and_line_of_a_fault() {
    for (const char* line : {"pasword = secret", "secret", "port = secret", "port = 70000", "digest_bytes = secret"}) {
        write(QByteArray{"# first\nserver = x\n"} + line + "\n");
        QVERIFY2(fault().contains(path_) && fault().contains("第 3 行"), line);
        QVERIFY2(!fault().contains("secret"), line);
    }
    write("authority = secret\n# first\n\nauthority =\n");
    QVERIFY2(fault().contains("第 4 行：第 1 行已经有 authority") && !fault().contains("secret"), qPrintable(fault()));
    path_ = folder_.filePath("missing");
    QVERIFY(fault().contains(path_));
}

void test_settings::refuses_a_file_that_others_may_read() {
    write("server = x\n", QFile::ReadGroup);
    QVERIFY(fault().contains(path_));
}

void test_settings::digests_in_the_installation_s_bytes() {
    const auto reset = qScopeGuard([] { host::set_installation({}); });
    QCOMPARE(host::md5("qa_70968123456"), "15f3d57ef3ce502dc465e89663591e1f");
    QCOMPARE(host::md5("密码"), "d2293e30f0c964c5f6242486aa8a483c");
    host::set_installation({.digest_bytes = "utf16"});
    QCOMPARE(host::md5("密码"), "968f6094c9de25b8f7bee7d57c25cb38");
    QVERIFY(host::same_digest("AB01", "ab01") && !host::same_digest({}, {}) && !host::same_digest("", {}));
}

QTEST_APPLESS_MAIN(test_settings)
#include "test_settings.moc"
