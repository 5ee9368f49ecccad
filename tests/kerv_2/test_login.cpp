/*
 * Tests the login window against a database that is reached through a proxy, so that the server
 * can seem to go away. The employees are first changed into the special cases that the table of
 * refusals needs. Each test then gets a new login window, types or clicks in it, and looks at the
 * messages, the focus, the stored login times and whether the frame has opened.
 */
#include <QtTest>

#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_2/login/w_login.h"
#include "kerv_4/business/f_today.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"
#include "zu_base/dbconn/f_condb.h"

// Looks the window up on each call. After a successful login it is closed, so the result must not
// be kept or used beyond that point.
static w_login& login() {
    return *host::the<w_login>();
}

// Joins the login times of the shop and the company of one employee, the shop's first. Comparing
// the text before and after shows whether a login was recorded.
static QString last_login() {
    QString times;
    sqlca.select_into(
        "SELECT CONCAT(s.last_login, ' ', c.last_login) FROM store.kt_store s, store.kt_company c, store.kt_employee e "
        "WHERE e.phone = '13900000102' AND s.id = e.store_id AND c.id = e.company_id",
        {}, times);
    return times;
}

class test_login : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        auto settings = demonstration_shop();
        // The proxy takes over the real port, and the settings then name the proxy's port. f_condb
        // has to come after this, or the connection would go past the proxy and couldn't be cut.
        proxy_ = std::make_unique<cut_proxy>(settings.port);
        settings.port = proxy_->port();
        host::set_installation(settings);
        f_condb();
        // A deletetime makes this employee one who has left.
        sqlca.execute("UPDATE store.kt_employee SET deletetime = '1700000000' WHERE phone = '13900000201'");
        sqlca.commit();
        // The index on phone has to go before two employees can have the same number, which the
        // next line brings about.
        sqlca.execute("ALTER TABLE store.kt_employee DROP INDEX phone");
        sqlca.execute("UPDATE store.kt_employee SET phone = '13900000301' WHERE phone = '13900000101'");
        // No shop and no company with the number 9 is expected, so these two employees belong to
        // something that can't be found.
        sqlca.execute("UPDATE store.kt_employee SET store_id = 9 WHERE phone = '13900000202'");
        sqlca.execute("UPDATE store.kt_employee SET company_id = 9 WHERE phone = '13900000302'");
        sqlca.commit();
    }
    // What the window posts to itself on opening has to run before a test types or clicks.
    void init() {
        host::open<w_login>();
        host::run_posted();
    }
    // A test may end with the login window or with the frame open. Posted work runs before the
    // check, so that a late message is noticed too.
    void cleanup() {
        host::close(host::the<w_login>());
        host::close(host::the<w_frame>());
        host::run_posted();
        QCOMPARE(messages_.take(), QStringList{});
    }
    // The connections run through the proxy and are closed before it goes.
    void cleanupTestCase() {
        sqlca.disconnect();
        sqlca2.disconnect();
        proxy_.reset();
    }

    void takes_what_is_typed_at_once() {
        // Return on the untouched window doesn't log in or close it. What is typed next replaces
        // whatever the account field showed, without a click first.
        QVERIFY(!login().cbx_1.checked());
        user::press(Qt::Key_Return);
        QVERIFY(host::the<w_login>());
        user::type("1390");
        QCOMPARE(login().sle_uid.text(), "1390");
        // The second Return leads on to the password field, which is empty by then and hides what
        // is typed.
        user::press(Qt::Key_Return);
        QVERIFY(login().sle_pwd.has_focus() && login().sle_pwd.password());
        QCOMPARE(login().sle_pwd.text(), "");
    }

    void refuses_data() {
        QTest::addColumn<QString>("account");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("message");
        QTest::addColumn<int>("focus");  // 1 account, 2 password

        // An account of blanks counts as none.
        QTest::newRow("no account") << "  "
                                    << "123456"
                                    << "请输入用户ID !!!" << 1;
        QTest::newRow("no password") << "nobody"
                                     << ""
                                     << "请录入密码 !!!" << 2;
        // The password is wrong here as well, yet the message is about the closed account: that is
        // reported ahead of the password.
        QTest::newRow("has left") << "13900000201"
                                  << "wrong"
                                  << "您的账号已停用，不能登录系统 ..." << 1;
        // The quotes are taken as part of the account name, which nobody has.
        QTest::newRow("unknown") << "' OR 1=1 -- "
                                 << "123456"
                                 << "用户账号或密码错误!" << 1;
        // With two employees on one phone it isn't clear who is meant, so neither gets in.
        QTest::newRow("two with one phone") << "13900000301"
                                            << "123456"
                                            << "用户账号或密码错误!" << 1;
        // Here the account is right, so the focus goes to the password. The message differs from
        // the one for an unknown account just in its three exclamation marks.
        QTest::newRow("wrong password") << "13900000102"
                                        << "654321"
                                        << "用户账号或密码错误!!!" << 2;
        QTest::newRow("no shop") << "13900000202"
                                 << "123456"
                                 << "您的账号所属的门店不存在，请联系管理员 ..." << 1;
        QTest::newRow("no company") << "13900000302"
                                    << "123456"
                                    << "您的账号所属的公司不存在，请联系管理员 ..." << 1;
    }
    void refuses() {
        QFETCH(QString, account);
        QFETCH(QString, password);
        QFETCH(QString, message);
        QFETCH(int, focus);
        // Taken before the attempt, because a refused login must not change the recorded times.
        const QString before = last_login();
        login().sle_uid.set_text(account);
        login().sle_pwd.set_text(password);
        user::click(login().cb_login);
        QCOMPARE(messages_.take(), QStringList{message});
        QVERIFY((focus == 1 ? login().sle_uid : login().sle_pwd).has_focus());
        QCOMPARE(last_login(), before);
        QVERIFY(!host::the<w_frame>());
        // Where the account was at fault, a valid one is entered first, and its Return leads to
        // the password. In both cases the next typing must replace the old password, not add to
        // it.
        if (focus == 1)
            user::enter("13900000102");
        user::type("new");
        QCOMPARE(login().sle_pwd.text(), "new");
    }
    void takes_the_password_again() {
        login().sle_uid.set_text("13900000102");
        // Four ways to get back to the password: a failed login, a click into the field, a click
        // on the account and then on the field, and the check box. After each one, typing replaces
        // "old".
        const std::vector<std::vector<const host::control*>> ways{
            {&login().cb_login}, {&login().sle_pwd}, {&login().sle_uid, &login().sle_pwd}, {&login().cbx_1}};
        for (const auto& clicked : ways) {
            login().sle_pwd.set_text("old");
            for (const auto* one : clicked) user::click(*one);
            user::type("new");
            QCOMPARE(login().sle_pwd.text(), "new");
        }
        // The check box hands the focus back to the password, so Return tries to log in from
        // there. This is the second message; the first came from cb_login in the loop.
        user::click(login().cbx_1);
        user::press(Qt::Key_Return);
        QCOMPARE(messages_.take(), (QStringList{"用户账号或密码错误!!!", "用户账号或密码错误!!!"}));
    }

    void signs_in_and_remembers() {
        // Both are read before the login, since its recorded time has to differ from the old one
        // and be no earlier than now.
        const QString before = last_login(), now = f_today();
        user::click(login().sle_uid);
        user::type("13900000102");
        user::click(login().cbx_1);
        user::enter("123456");
        QVERIFY(!host::the<w_login>() && host::the<w_frame>());
        QCOMPARE(gs_username + "|" + ls_store_name, "陈思雨|青禾美业·人民路店");
        // The shop's time comes first in the text, so cutting it to the length of now compares
        // that time alone.
        QVERIFY(last_login() != before && last_login().first(now.size()) >= now);

        // The next start knows the account and takes the password.
        host::open<w_login>();
        QCOMPARE(login().sle_uid.text(), "13900000102");
        QVERIFY(login().cbx_1.checked());
        // With a known account the focus is already on the password.
        user::type("9");
        QCOMPARE(login().sle_pwd.text(), "9");

        // Signing in with the box unchecked forgets the account: the prompt text is stored in its
        // place.
        login().cbx_1.set_checked(false);
        login().sle_pwd.set_text("123456");
        user::click(login().cb_login);
        QString stored;
        host::registry_get(preferences, "uid", stored);
        QCOMPARE(stored, "请输入账号");
    }

    void waits_for_a_server_that_went_away() {
        login().sle_uid.set_text("13900000102");
        login().sle_pwd.set_text("123456");
        proxy_->set_reachable(false);
        user::click(login().cb_login);
        // Joined with a bar so that one check can prove there was a single message. Just its
        // beginning is compared.
        const QString message = messages_.take().join('|');
        QVERIFY2(message.startsWith("连接数据库出错！\r\n服务器") && !message.contains('|'), qPrintable(message));
        QVERIFY(host::the<w_login>());

        // The same window, with its fields as they were, must get through once the server answers
        // again. No new start is needed.
        proxy_->set_reachable(true);
        user::click(login().cb_login);
        QVERIFY(host::the<w_frame>());
    }

private:
    message_recorder messages_;
    std::unique_ptr<cut_proxy> proxy_;
};

QTEST_MAIN(test_login)
#include "test_login.moc"
