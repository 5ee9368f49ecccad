/*
 * Opens and closes the program's connections and looks up rights through them, against the
 * database of a demonstration shop. initTestCase() writes the shop's address and account to a
 * settings file in a temporary folder and names it in SHOP_SETTINGS, which must happen before the
 * first kerv::open(). Both tests close the login window and the program again, so that the next
 * one can open them.
 */
#include <QtTest>

#include "kerv/f_menu.h"
#include "kerv/globals.h"
#include "kerv/kerv.h"
#include "kerv_2/login/w_login.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"

class test_kerv : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        const auto& shop = demonstration_shop();
        QVERIFY(QDir::setCurrent(folder_.path()));
        QFile settings{"settings.ini"};
        QVERIFY(settings.open(QIODevice::WriteOnly));
        // The rights of the file are narrowed before the password is written to it.
        settings.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
        settings.write(QString{"server = %1\nport = %2\naccount = %3\npassword = %4\n"}
                           .arg(shop.server)
                           .arg(shop.port)
                           .arg(shop.account, shop.password)
                           .toUtf8());
        qputenv("SHOP_SETTINGS", settings.fileName().toUtf8());
    }

    void signs_in_first_and_disconnects_last() {
        kerv::open();
        QVERIFY(host::the<w_login>());
        QCOMPARE(ls_path, QDir::currentPath());
        host::close(host::the<w_login>());
        host::run_posted();
        // Closing has to work even if the first connection has already gone.
        sqlca.disconnect();
        kerv::close();
        QVERIFY(!sqlca2.connected());
    }

    void looks_up_rights() {
        kerv::open();
        QVERIFY(
            sqlca.execute("INSERT INTO t_popedom (u_id, item_text, abled) VALUES "
                          "('', '员工管理', '0'), ('', '角色权限', '1'), ('x', '密码更改', '0')"));
        // f_menu() returns its answer in the global ls_menu_mess: "1", "0", or empty when the user
        // has no row.
        const auto right = [](const char* item) {
            f_menu(item);
            return ls_menu_mess;
        };
        QCOMPARE(right("员工管理"), "0");
        QCOMPARE(right("密码更改"), "");  // only another user has this row
        QCOMPARE(right("角色权限"), "1");
        // Committed first, because a killed connection loses its open transaction and the rows
        // with it.
        QVERIFY(sqlca.commit());
        sqlca.execute("KILL CONNECTION_ID()");
        sqlca.rollback();
        QCOMPARE(right("角色权限"), "1");  // over a new connection
        host::close(host::the<w_login>());
        kerv::close();

        message_recorder messages;
        auto nowhere = host::installation();
        nowhere.port = 1;
        host::set_installation(nowhere);
        QCOMPARE(right("角色权限"), "0");  // rights that can't be read are refused
    }

private:
    const QTemporaryDir folder_;
};

QTEST_MAIN(test_kerv)
#include "test_kerv.moc"
