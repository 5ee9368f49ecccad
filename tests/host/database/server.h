#pragma once

#include <QtTest>

#include "host/database/transaction.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/demonstration_shop.h"

inline int server_port() {
    return demonstration_shop().port;
}

#define WORKS(transaction, call) QVERIFY2((transaction).call, qPrintable((transaction).sqlerrtext()))

/// Two joined transactions, as the program has them, on a connection that can be cut, and a neighbour on another one.
class joined_transactions {
protected:
    void connect_both() {
        proxy_ = std::make_unique<cut_proxy>(server_port());
        one_ = std::make_unique<host::transaction>();
        two_ = std::make_unique<host::transaction>();
        host::transaction::join(*one_, *two_);
        describe(*one_, "store", proxy_->port());
        describe(*two_, "store2", proxy_->port());
        WORKS(*one_, connect());
        WORKS(*two_, connect());
    }
    /// So much more often the program waits for MySQL, which has to prepare each SELECT before it runs it.
    int more_on_mysql(int round_trips) {
        const auto version = neighbour_.select("SELECT VERSION()");
        return version && !version->at(0).at(0).to_text().contains("MariaDB") ? round_trips : 0;
    }
    void drop_both() {
        one_.reset();
        two_.reset();
        proxy_.reset();
    }

    std::unique_ptr<cut_proxy> proxy_;
    std::unique_ptr<host::transaction> one_, two_;
    host::transaction neighbour_;
};
