#pragma once

#include <QByteArray>
#include <QString>
#include <functional>
#include <optional>
#include <vector>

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
    /// Sends one request with a text for every `?` and waits for the answer.
    answer run(const QByteArray& statement, const std::vector<QByteArray>& texts = {},
               const std::function<void(const row_block&)>& take = {});
    /// Sends a statement without waiting for its answer. The next request comes after it.
    void run_meanwhile(const QByteArray& statement);

    static long long requests();

private:
    void* environment_ = nullptr;
    void* connection_ = nullptr;
};

}  // namespace host
