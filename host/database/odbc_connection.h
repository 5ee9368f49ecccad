#pragma once

#include <QByteArray>
#include <QString>
#include <QVersionNumber>
#include <functional>
#include <vector>

#include "host/database/statement.h"

namespace host {

class row_block;

/// An error, or none.
struct database_error {
    long number = 0;  ///< the server's own
    QString text;     ///< empty: no error
    bool connection_lost = false;

    explicit operator bool() const { return !text.isEmpty(); }
};

/// One connection to the server through the driver manager. It closes itself when the connection is lost.
class odbc_connection {
public:
    odbc_connection() = default;
    ~odbc_connection() { close(); }
    odbc_connection(const odbc_connection&) = delete;
    odbc_connection& operator=(const odbc_connection&) = delete;

    database_error open(const QByteArray& parameters);
    void close();
    bool is_open() const { return connection_; }

    struct answer {
        database_error error;
        long long rows = 0;  ///< matched or handed over
    };
    /// Sends one request with a value for every `?`, and waits for the answer. `take` is needed where rows are read.
    answer run(const QByteArray& statement, const std::vector<statement::argument>& arguments = {},
               const std::function<void(const row_block&)>& take = {});
    /// Sends a statement without waiting for its answer. The next request comes after it.
    void run_meanwhile(const QByteArray& statement);

    struct server {
        bool is_mysql = false;  ///< otherwise MariaDB
        QVersionNumber version = {};
    };
    const server& other_end() const { return server_; }

    static long long requests();

private:
    /// MySQL wants each SELECT to be prepared before it runs. The last ones are kept, so that of equal ones only the
    /// first takes two round trips. There are few of them, since the server limits their number in all connections.
    struct prepared {
        QByteArray text;
        void* handle = nullptr;
        bool operator==(const prepared&) const = default;
    };
    static constexpr std::size_t most_prepared = 15;

    /// None when the statement is new.
    void* take_prepared(const QByteArray& statement);
    void keep_prepared(const QByteArray& statement, void* handle);

    void* environment_ = nullptr;
    void* connection_ = nullptr;
    server server_;
    std::vector<prepared> prepared_;  ///< the last used one first
};

}  // namespace host
