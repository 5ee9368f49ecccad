#pragma once

#include <QDeadlineTimer>
#include <QTimer>
#include <functional>
#include <set>

#include "host/database/data_source.h"
#include "host/database/odbc_connection.h"
#include "host/database/statement.h"
#include "host/database/transaction.h"

namespace host {

/// The connection that joined transactions share. What they write is one transaction of the server, so one COMMIT
/// stores all of it or nothing.
///
/// A statement that meets a dead line while no other work is pending is sent once more over a new one: without COMMIT
/// the first attempt has stored nothing.
///
/// A COMMIT whose answer is lost may have taken effect. The session then connects again, ends its former connection on
/// the server, waits until that has stored or dropped its work, and reads a row that tells which: the first one that
/// the work inserted, which it leaves as it is, else the first one that it changed. The database needs no table for
/// this and the account no privilege: the former connection is found by a named lock that it holds.
///
/// What was read can't be altered by anybody until a COMMIT. One follows a second after the last statement, unless work
/// is pending; nobody waits for it.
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
        long long inserted = 0;  ///< key of the first row of an INSERT
    };
    answer run(const QByteArray& database, const QString& sql, values arguments,
               const std::function<void(const row_block&)>& take = {});

    /// From here to the end of the work each change is preceded by a look at its rows, until something was inserted.
    void begin_proof() { proves_ = true; }
    /// Finds the row by which a COMMIT that is cut off can be judged. Costs no trip after an INSERT.
    void prepare_proof();
    struct end {
        outcome became;
        database_error error = {};
    };
    /// After one that had no answer it asks the server again.
    end commit();
    /// Also gives up asking.
    void rollback();
    /// By which the pending work can be judged; none when only people can find out.
    std::optional<evidence> proof() const;
    database_error set_savepoint();
    database_error rollback_to_savepoint();
    void when_ended(std::function<void(bool)> function) { at_end_.push_back(std::move(function)); }
    void when_line_changes(std::function<void(bool)> function) { line_changed_ = std::move(function); }

    /// The last request failed because somebody else keeps the same rows.
    bool blocked() const { return blocked_; }
    /// It failed with its line, and what was pending with it.
    bool cut_off() const { return cut_off_; }
    bool work_pending() const { return work_ == work::pending || work_ == work::in_doubt; }

private:
    /// What has been written since the last COMMIT or ROLLBACK. What is lost went with its line or by a deadlock, and
    /// nothing can be written before somebody has been told, by a ROLLBACK.
    enum class work { none, pending, lost, in_doubt };

    database_error open(const QByteArray& database);
    /// For a statement: several of them in a row wait only once for a server that is out of reach.
    database_error open_again();
    database_error use(const QByteArray& database);
    odbc_connection::answer send(const QByteArray& statement, const std::vector<QByteArray>& texts = {},
                                 const std::function<void(const row_block&)>& take = {});
    answer run(const QByteArray& database, const statement& statement,
               const std::function<void(const row_block&)>& take);
    answer insert(const statement& statement);
    /// To the columns as they are: databases made elsewhere may have narrower ones.
    bool cut_texts(statement& statement);
    /// It proves everything.
    bool knows_new_row() const { return !proof_.empty() && proof_[0].with; }
    /// All cells of the result; none after an error.
    std::optional<QByteArray> ask(const evidence& evidence);
    end find_out();
    /// Over a new line. It ends the former one, so nothing of that can be stored any more.
    std::optional<QByteArray> ask_anew(const evidence& evidence);
    /// Whatever the server holds for this connection ends with it; the next statement opens another one.
    void leave();
    bool refuses_writing() const { return work_ == work::lost || work_ == work::in_doubt; }
    void begin_work();
    void end_work(bool committed);
    void tell(std::size_t first_function, bool committed);

    odbc_connection connection_;
    QByteArray name_;  ///< of the lock
    QByteArray server_, database_;
    int users_ = 0;
    bool abandoned_ = false;  ///< the server may still hold the former connection
    work work_ = work::none;
    bool blocked_ = false, cut_off_ = false;
    bool proves_ = false;
    bool wrote_ = false;  ///< rows, and not only locked some
    std::vector<evidence> proof_, proof_at_savepoint_;
    std::set<QByteArray> without_key_;  ///< tables that cannot report the keys of new rows
    QDeadlineTimer next_try_;
    QTimer rest_;
    database_error unreachable_;
    std::function<void(bool)> line_changed_ = [](bool) {};
    std::vector<std::function<void(bool)>> at_end_;
    std::size_t functions_at_savepoint_ = 0;
};

}  // namespace host
