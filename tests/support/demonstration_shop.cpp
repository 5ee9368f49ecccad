/*
 * Starts the test database server once per process tree, makes it the program's installation, and
 * describes connections to it. The first call of demonstration_shop() does the work in a static
 * initializer, later ones return the settings kept from then.
 */
#include "tests/support/demonstration_shop.h"

#include <QCoreApplication>
#include <QProcess>
#include <QTemporaryDir>

#include "tests/support/fail_row.h"

const host::settings& demonstration_shop() {
    static const QTemporaryDir preferences;
    static const bool made = [] {
        qputenv("XDG_CONFIG_HOME", preferences.path().toUtf8());

        constexpr auto shared = "DEMONSTRATION_SHOP";
        if (!qEnvironmentVariableIsSet(shared)) {
            QProcess server;
            server.setProcessChannelMode(QProcess::ForwardedErrorChannel);
            server.start(qEnvironmentVariable("SHOP_SOURCE", ".") + "/tools/server",
                         {"test-start", QString::number(QCoreApplication::applicationPid())});
            if (!server.waitForFinished(-1) || server.exitCode() != 0)
                fail_row("there should be a database server for the tests");
            // Child processes inherit the variable, so they find the running server and start none
            // of their own.
            qputenv(shared, server.readAllStandardOutput());
        }
        QHash<QByteArray, QString> variables;
        // Reads lines of the form NAME=value; a line without a name or without "=" is skipped.
        for (const auto& line : qgetenv(shared).split('\n'))
            if (const auto split = line.indexOf('='); split > 0)
                variables[line.first(split)] = QString::fromUtf8(line.sliced(split + 1));
        host::set_installation({.server = variables["SHOP_TEST_SERVER"],
                                .port = variables["SHOP_TEST_PORT"].toInt(),
                                .account = variables["SHOP_TEST_USER"],
                                .password = variables["SHOP_TEST_PASSWORD"],
                                .authority = variables["SHOP_TEST_DIR"] + "/certificate.pem"});
        return true;
    }();
    Q_UNUSED(made);
    // Kept as it is now: a test may set another installation later, such as one behind a cut_proxy.
    static const host::settings shop = host::installation();
    return shop;
}

void describe(host::transaction& transaction, const QString& database, int port) {
    const host::settings& shop = demonstration_shop();
    // Braces keep a semicolon in the password from ending the value. The last three texts are
    // filled in by one call, so a "%1" inside them isn't replaced again.
    transaction.dbparm = QString{"ConnectString='SERVER=%1;PORT=%2;DATABASE=%3;UID=%4;PWD={%5}'"}
                             .arg(shop.server)
                             .arg(port)
                             .arg(database, shop.account, shop.password);
}
