#pragma once

#include <QString>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

#include "host/database/data_source.h"
#include "host/database/evidence.h"
#include "host/database/row_block.h"
#include "host/value/value.h"

namespace host {

class session;
struct database_error;

/// The way to one database, reconnected in place: data windows are bound to the object, not to a connection.
///
/// Automatic commit is off, each statement reads what is committed, text is utf8mb4 and times are +08:00.
///
/// When the connection turns out to be lost, a statement makes a new one and runs there; scripts notice nothing. Only
/// when work was pending does it fail, and with it every further write and commit on this transaction and on those
/// joined with it, until rollback.
class transaction {
public:
    transaction();
    ~transaction();
    transaction(const transaction&) = delete;
    transaction& operator=(const transaction&) = delete;

    QString dbms = "ODBC";
    /// "ConnectString='DSN=…;UID={…};PWD={…}'": the first and the last apostrophe enclose it, a } inside braces is
    /// doubled.
    QString dbparm;

    /// When the server is out of reach, the next statement tries again.
    bool connect();
    /// Rolls back what is pending.
    bool disconnect();
    bool connected() const;
    /// Told when a connection is found lost and when there is one again, in the midst of a statement: only to be shown.
    void when_line_changes(std::function<void(bool connected)> told);
    /// Before the work and after it: let the next commit find out what became of changed rows when it is cut off.
    /// Inserted ones need no preparation.
    void begin_proof();
    void prepare_proof();
    /// Also stores or drops what the joined transaction wrote. When the connection is lost meanwhile, a new one finds
    /// out whether the work was stored, and the answer is the truth about it; see prepare_proof. While it is
    /// unanswered, another `commit` asks the server again, and `rollback` gives up asking.
    outcome commit();
    bool rollback();
    /// Both share one connection and one fate: commit, rollback and savepoint on one are those of the other. They need
    /// the same server and account.
    static void join(transaction& one, transaction& other);
    /// By which the pending work can be judged; none when only people can find out.
    std::optional<evidence> proof() const;

    // The outcome of the last statement.
    long sqlcode() const;    ///< 0 done, 100 no row, negative error
    long sqldbcode() const;  ///< the server's own number: 2013, 2006, 1062 …
    QString sqlerrtext() const;
    bool unread() const { return sqlcode() < 0; }  ///< nobody knows what it would have found
    bool blocked() const;                          ///< it failed because somebody else keeps the same rows
    bool cut_off() const;              ///< it failed with the line to the server: nothing that was pending is stored
    long long matched() const;         ///< rows that it found, or has matched, changed or not
    long long last_insert_id() const;  ///< key of the first row of the last INSERT of values; costs no trip

    /// Something was written or locked, here or on the joined transaction, and has neither been committed nor rolled
    /// back.
    bool work_pending() const;

    /// Runs a statement; every `?` is a bound value. True when the server reported no error.
    bool execute(const QString& sql, std::initializer_list<value> arguments = {});
    bool execute(const QString& sql, values arguments);

    /// Reads one row into the targets. No row (100), several rows and an error leave all of them as they were; a null
    /// column gives a null target (a number: null, a text: null).
    template <class... Targets>
    bool select_into(const QString& sql, std::initializer_list<value> arguments, Targets&... targets);

    /// All rows of a statement, for figures and short lists of scripts.
    std::optional<std::vector<std::vector<value>>> select(const QString& sql,
                                                          std::initializer_list<value> arguments = {});

    /// What fails after it can be undone alone.
    bool savepoint();
    bool rollback_to_savepoint();

    /// Runs at the next commit or rollback, with the outcome; how row states come back after a rollback.
    void when_ended(std::function<void(bool committed)> function);

    /// Number of statements sent to the server since the program started. Each waits once for the answer.
    static long long round_trips();

    /// Hands over the rows of a statement in blocks, as narrow text: how lists of any length are read. False after an
    /// error; what had arrived by then was handed over. `take` runs on another thread while the caller waits, so it
    /// leaves windows alone.
    bool read(const QString& sql, values arguments, const std::function<void(const row_block&)>& take);

private:
    /// None unless there is exactly one row of so many columns.
    std::optional<std::vector<value>> single_row(const QString& sql, values arguments, std::size_t columns);
    /// Notes in error.log what failed.
    bool end_with(const database_error& error, const QString& statement = "");
    bool take_place();

    std::shared_ptr<session> session_;
    data_source source_;
    bool placed_ = false;  ///< on the session, which may be without a connection
    long code_ = 0, server_code_ = 0;
    QString error_text_;
    long long matched_ = 0, inserted_ = 0;
};

void assign(QString& target, const value& column);
void assign(decimal& target, const value& column);
void assign(long& target, const value& column);
void assign(long long& target, const value& column);
void assign(int& target, const value& column);
void assign(value& target, const value& column);

template <class... Targets>
bool transaction::select_into(const QString& sql, std::initializer_list<value> arguments, Targets&... targets) {
    const auto row = single_row(sql, {arguments.begin(), arguments.size()}, sizeof...(Targets));
    if (!row)
        return false;
    std::size_t column = 0;
    (assign(targets, row->at(column++)), ...);
    return true;
}

}  // namespace host
