#pragma once

#include <QtTest>

#include "host/database/transaction.h"

/// A throw-away server with the system's empty tables, made once for the test program and gone with it.
struct server {
    static const QMap<QString, QString>& settings() {
        static const QMap<QString, QString> found = [] {
            QProcess tool;
            tool.start("tools/server", {"test-start", "--empty", QString::number(QCoreApplication::applicationPid())});
            tool.waitForFinished(60000);
            QMap<QString, QString> lines;
            for (const QString& line : QString::fromUtf8(tool.readAllStandardOutput()).split('\n'))
                lines[line.section('=', 0, 0)] = line.section('=', 1);
            return lines;
        }();
        return found;
    }
    static int port() { return settings()["SHOP_TEST_PORT"].toInt(); }

    static void describe(host::transaction& transaction, const char* database, int port = server::port()) {
        transaction.dbparm =
            QString{"ConnectString='SERVER=127.0.0.1;PORT=%1;DATABASE=%2;UID=%3;PWD={%4}'"}.arg(port).arg(
                database, settings()["SHOP_TEST_USER"], settings()["SHOP_TEST_PASSWORD"]);
    }
};

#define WORKS(transaction, call) QVERIFY2((transaction).call, qPrintable((transaction).sqlerrtext()))
