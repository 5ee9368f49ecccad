#pragma once

#include <QtTest>

#include "host/database/transaction.h"
#include "tests/support/demonstration_shop.h"

inline int server_port() {
    return demonstration_shop().port;
}

/// Makes a transaction ready to connect to a database of the test server, past the program's data sources.
inline void describe(host::transaction& transaction, const char* database, int port = server_port()) {
    const host::settings& server = demonstration_shop();
    transaction.dbparm = QString{"ConnectString='SERVER=%1;PORT=%2;DATABASE=%3;UID=%4;PWD={%5}'"}
                             .arg(server.server)
                             .arg(port)
                             .arg(database, server.account, server.password);
}

#define WORKS(transaction, call) QVERIFY2((transaction).call, qPrintable((transaction).sqlerrtext()))
