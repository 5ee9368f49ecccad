#pragma once

#include <QDeadlineTimer>
#include <QTimer>
#include <functional>

#include "host/database/data_source.h"
#include "host/database/odbc_connection.h"
#include "host/database/statement.h"
#include "host/database/transaction.h"

namespace host {

/// The connection that joined transactions share. What they write is one transaction of the server, so one COMMIT
/// stores all of it or nothing.
///
/// When a statement finds the connection lost and no other work is pending, it is sent once more over a new connection:
/// without COMMIT the first attempt has stored nothing.
///
/// A COMMIT whose answer is lost may have taken effect. The session then connects again, ends its former connection on
/// the server, waits until that has stored or dropped its work, and reads one row that tells which: the first one that
/// the work has inserted, else the one that it holds. The database needs no table for this and the account no
/// privilege: the former connection is found by a named lock that it holds.
///
/// Until a COMMIT, an ALTER TABLE waits for every table that was read. So the session sends one a second after the last
/// statement, unless work is pending, and doesn't wait for the answer. It goes on every ten seconds: the server ends
/// connections that are silent for longer, and frees what a till had locked when its line broke.
class session {
public:
    session();

    /// Opens the connection, or adds a transaction to the open one. When the server is out of reach, the next statement
    /// tries again.
    database_error connect(const data_source& source);
    /// The last transaction to leave closes the connection. What is pending is rolled back and counts as lost.
    void disconnect();
    bool is_open() const { return connection_.is_open(); }

    struct answer {
        database_error error;
        long long rows = 0;
    };
    answer run(const QString& sql, values arguments, const std::function<void(const row_block&)>& take = {});
    /// See transaction.
    answer hold(const QString& row, values arguments);
    long long last_insert_id();

    struct end {
        outcome became;
        database_error error = {};
    };
    /// After an `unanswered` commit, this asks the server again whether the work was stored.
    end commit();
    /// After an `unanswered` commit, this gives up asking.
    void rollback();
    database_error set_savepoint();
    database_error rollback_to_savepoint();
    void when_ended(std::function<void(bool)> function) { at_end_.push_back(std::move(function)); }
    void when_connection_changes(std::function<void(bool)> function) { connection_changed_ = std::move(function); }

    /// The last request failed because another connection has locked the same rows.
    bool lock_conflict() const { return lock_conflict_; }
    /// The last request failed because the connection was lost, and with it all pending work.
    bool connection_lost() const { return connection_lost_; }
    /// See transaction.
    QString refusal() const;
    bool work_pending() const { return work_ == work::pending || work_ == work::in_doubt; }

private:
    /// What has been written since the last COMMIT or ROLLBACK. After work was lost with the connection or by a
    /// deadlock, every write fails until a ROLLBACK: otherwise a COMMIT would store the second half alone.
    enum class work { none, pending, lost, in_doubt };

    database_error open();
    /// Opens the connection for a statement. When the server was out of reach a moment ago, it fails at once: a page
    /// that reads ten lists would wait ten times.
    database_error open_again();
    odbc_connection::answer send(const QByteArray& statement, const std::vector<statement::argument>& arguments = {},
                                 const std::function<void(const row_block&)>& take = {});
    answer run(const statement& statement, const std::function<void(const row_block&)>& take);
    /// Sends a statement again that the server has refused for a column: texts that are too long are cut, characters
    /// that the column doesn't know become "?", and one of another program that needs a value gets an empty one. Any
    /// other error is returned as it is.
    answer fit_columns(const QString& sql, values arguments, const std::function<void(const row_block&)>& take,
                       const QByteArray& inserts_into, answer answer);
    answer insert(const statement& statement);
    /// The server can answer this INSERT with the rows that it has stored.
    bool returns_rows(const statement& insert) const;
    /// From then on, texts that are too long for their columns are cut. Numbers that don't fit stay an error.
    void read_widths();
    /// From then on, new rows of this table have values in the columns that only other programs fill.
    void read_required_columns(const QByteArray& table);
    /// Returns all cells of the result; nothing after an error.
    std::optional<QByteArray> ask(const QByteArray& question);
    end find_out();
    /// Asks over a new connection, which first ends the former one: nothing of that can be stored any more.
    std::optional<QByteArray> ask_again(const QByteArray& question);
    /// Closes the connection. The next one first ends it on the server too, with all locks and work that it still has
    /// there.
    void leave();
    bool refuses_writing() const { return work_ == work::lost || work_ == work::in_doubt; }
    void begin_work();
    void end_work(bool committed);
    void run_functions(std::size_t first_function, bool committed);

    /// A row that shows whether the work was stored.
    struct evidence {
        QByteArray question;
        QByteArray without;                   ///< its cells before the work; empty when the work has inserted it
        std::optional<QByteArray> with = {};  ///< its cells after the work
    };

    odbc_connection connection_;
    QByteArray name_;  ///< of the lock that the connection holds on the server
    QByteArray server_, database_;
    QByteArrayList databases_;  ///< of all joined transactions, quoted
    table_rules tables_;        ///< what errors have made the session read
    std::optional<long long> inserted_;
    int users_ = 0;
    bool abandoned_ = false;  ///< the server may still hold the former connection
    work work_ = work::none;
    bool lock_conflict_ = false, connection_lost_ = false;
    bool wrote_ = false;  ///< rows, and not only locked some
    std::optional<evidence> evidence_, evidence_at_savepoint_;
    QDeadlineTimer next_try_;
    QTimer idle_;
    database_error unreachable_;
    std::function<void(bool)> connection_changed_ = [](bool) {};
    std::vector<std::function<void(bool)>> at_end_;
    std::size_t functions_at_savepoint_ = 0;
};

}  // namespace host
