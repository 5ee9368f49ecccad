#pragma once

#include <QString>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

#include "host/database/data_source.h"
#include "host/database/row_block.h"
#include "host/value/value.h"

namespace host {

class session;
struct database_error;

/// What became of the work when it was committed. `unclear`: the row that would show it was changed by another
/// computer, or there is no such row. `unanswered`: the server is out of reach.
struct outcome {
    enum kind { unanswered, unclear, lost, stored } is;

    constexpr outcome(kind is) : is{is} {}
    explicit operator bool() const { return is == stored; }
    bool operator==(const outcome&) const = default;
};

/// One database of the server, as scripts and data windows see it. They keep using this object when its connection is
/// replaced.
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
    /// Called when the connection is lost and when there is one again, in the midst of a statement: the function may
    /// only show that.
    void when_connection_changes(std::function<void(bool connected)> function);
    /// Also stores or drops what the joined transaction wrote. When the connection is lost meanwhile, a new one finds
    /// out whether the work was stored: the first row that it has inserted is there, or it isn't. Work that inserts no
    /// row can `hold` one, else its outcome is unclear. While there is no answer, another `commit` asks the server
    /// again, and `rollback` gives up asking.
    outcome commit();
    bool rollback();
    /// Both share one connection: commit, rollback and savepoint on one are also those of the other. They need the same
    /// server and account.
    static void join(transaction& one, transaction& other);

    // The outcome of the last statement.
    long sqlcode() const;    ///< 0 done, 100 no row, negative error
    long sqldbcode() const;  ///< the server's own number: 2013, 2006, 1062 …
    QString sqlerrtext() const;
    bool read_failed() const { return sqlcode() < 0; }  ///< not the same as no rows
    bool lock_conflict() const;                         ///< another connection had locked the same rows
    bool connection_lost() const;                       ///< nothing of the pending work is stored
    long long matched() const;                          ///< rows found, or matched by an UPDATE, changed or not
    /// Why the server refuses to connect although the network is fine, and what helps. Empty when it doesn't.
    QString refusal() const;
    /// `id` of the first row of the last INSERT of values, here or on the joined transaction.
    long long last_insert_id() const;

    /// Whether something was written or locked, here or on the joined transaction, and neither committed nor rolled
    /// back.
    bool work_pending() const;

    /// Runs a statement; every `?` is a bound value. True when the server reported no error.
    bool execute(const QString& sql, std::initializer_list<value> arguments = {});
    bool execute(const QString& sql, values arguments);

    /// Locks a row until the work ends: "store2.kt_order_product WHERE id = ?". `matched` is 0 when there is none. If
    /// the answer to the COMMIT is lost, this row shows whether it was stored.
    bool hold(const QString& row, std::initializer_list<value> arguments);

    /// Reads one row into the targets. No row (100), several rows and an error leave all of them as they were; a null
    /// column makes its target null, or 0 when that is an `int`, `long` or `long long`.
    template <class... Targets>
    bool select_into(const QString& sql, std::initializer_list<value> arguments, Targets&... targets);

    /// All rows of a statement, for figures and short lists of scripts.
    std::optional<std::vector<std::vector<value>>> select(const QString& sql,
                                                          std::initializer_list<value> arguments = {});

    /// What is written after a savepoint can be undone alone.
    bool savepoint();
    bool rollback_to_savepoint();

    /// Runs at the next commit or rollback, the newest function first. Data windows use it to set the states of their
    /// rows back after a rollback.
    void when_ended(std::function<void(bool committed)> function);

    /// Number of statements sent to the server since the program started. Each waits once for the answer.
    static long long round_trips();

    /// Hands over the rows of a statement in blocks, as UTF-8: how lists of any length are read. False after an error;
    /// the rows before it were handed over. `take` runs on another thread while the caller waits, so it leaves windows
    /// alone.
    bool read(const QString& sql, values arguments, const std::function<void(const row_block&)>& take);

private:
    /// The only row; nothing unless there is exactly one, of so many columns.
    std::optional<std::vector<value>> single_row(const QString& sql, values arguments, std::size_t columns);
    /// Notes in error.log what failed.
    bool end_with(const database_error& error, const QString& statement = "");
    bool take_place();

    std::shared_ptr<session> session_;
    data_source source_;
    bool placed_ = false;  ///< counted among the users of the session, whose connection may be lost
    long code_ = 0, server_code_ = 0;
    QString error_text_;
    long long matched_ = 0;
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
