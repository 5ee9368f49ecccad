/*
 * Gives scripts a lasting object in front of a `session` that can be shared and replaced.
 * Statements run through `read`, apart from `hold` and those for commit, rollback and savepoints,
 * which call the session directly. Their results go through `end_with`, which sets the codes that
 * scripts ask for and logs errors. `placed_` tells whether this object takes part in its session,
 * and `join` moves one object over to the session of another.
 */
#include "host/database/transaction.h"

#include "host/database/session.h"
#include "host/system/files.h"

namespace host {

transaction::transaction() : session_{std::make_shared<session>()} {}

// Gives up this object's place only; the session itself lives on while a joined transaction still
// points to it.
transaction::~transaction() {
    disconnect();
}

// `last` is shared by all transactions. Only a lost connection is remembered there, so other
// errors are logged each time, even when they repeat. The statement is part of the entry: the same
// loss met by another statement is a new entry.
static void note(const database_error& error, const QString& statement) {
    static QString last;
    const QString entry = QString{"错误码: %1 错误信息: %2"}.arg(error.number).arg(error.text) +
                          (statement.isEmpty() ? "" : " 语句: " + statement.simplified());
    // A server that stays away for a night is noted once.
    if (std::exchange(last, error.connection_lost ? entry : "") != entry)
        log_error(entry);
}

// Scripts get -1 for every error, with the server's number kept apart. An empty error clears what
// the statement before left behind.
bool transaction::end_with(const database_error& error, const QString& statement) {
    code_ = error ? -1 : 0;
    server_code_ = error.number;
    error_text_ = error ? error.text : "";
    if (error)
        note(error, statement);
    return !error;
}

// `dbparm` is read only here, so a change to it has no effect until the next call. The old place
// is given up before a new one is taken.
bool transaction::connect() {
    source_ = data_source::read(dbparm);
    disconnect();
    return take_place();
}

bool transaction::take_place() {
    const auto error = session_->connect(source_);
    // An unreachable server still gives a place, so that a later statement can try again. An error
    // while the session is open gives none.
    placed_ = !error || !session_->is_open();
    return end_with(error);
}

bool transaction::disconnect() {
    if (placed_)
        session_->disconnect();
    placed_ = false;
    return end_with({});
}

// The session may be open for a joined transaction while this one has no place in it.
bool transaction::connected() const {
    return placed_ && session_->is_open();
}

void transaction::when_connection_changes(std::function<void(bool connected)> function) {
    session_->when_connection_changes(std::move(function));
}

// The outcome and the error are separate answers: the returned value tells whether the work was
// stored, `sqlcode` whether an error was reported.
outcome transaction::commit() {
    const auto [became, error] = session_->commit();
    end_with(error, "COMMIT");
    return became;
}

bool transaction::rollback() {
    session_->rollback();
    return end_with({});
}

void transaction::join(transaction& one, transaction& other) {
    if (one.session_ == other.session_)
        return;
    // The place must be given up while `session_` still points to the old session, and is taken
    // again only if there was one. `other` then connects with the source that it read earlier.
    const bool placed = other.placed_;
    other.disconnect();
    other.session_ = one.session_;
    if (placed)
        other.take_place();
}

long transaction::sqlcode() const {
    return code_;
}
long transaction::sqldbcode() const {
    return server_code_;
}
QString transaction::sqlerrtext() const {
    return error_text_;
}
// This and the other answers taken from the session are the same for joined transactions, whereas
// the codes, the error text and `matched` belong to one object.
bool transaction::lock_conflict() const {
    return session_->lock_conflict();
}
bool transaction::connection_lost() const {
    return session_->connection_lost();
}
QString transaction::refusal() const {
    return session_->refusal();
}
long long transaction::matched() const {
    return matched_;
}
long long transaction::last_insert_id() const {
    return session_->last_insert_id();
}
bool transaction::work_pending() const {
    return session_->work_pending();
}

bool transaction::read(const QString& sql, values arguments, const std::function<void(const row_block&)>& take) {
    const auto answer = session_->run(sql, arguments, take);
    matched_ = answer.rows;
    return end_with(answer.error, sql);
}

bool transaction::hold(const QString& row, std::initializer_list<value> arguments) {
    const auto answer = session_->hold(row, {arguments.begin(), arguments.size()});
    matched_ = answer.rows;
    // This text serves only the log; the session gets the row and the arguments.
    return end_with(answer.error, "SELECT … FROM " + row + " FOR UPDATE");
}

bool transaction::execute(const QString& sql, values arguments) {
    return read(sql, arguments, {});
}

bool transaction::execute(const QString& sql, std::initializer_list<value> arguments) {
    return execute(sql, values{arguments.begin(), arguments.size()});
}

// No rows give an empty list; nothing is returned only after an error.
std::optional<std::vector<std::vector<value>>> transaction::select(const QString& sql,
                                                                   std::initializer_list<value> arguments) {
    std::vector<std::vector<value>> result;
    const auto take = [&](const row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) {
            auto& items = result.emplace_back();
            for (int column = 0; column < rows.columns(); ++column) items.push_back(rows.item(column, row));
        }
    };
    if (!read(sql, {arguments.begin(), arguments.size()}, take))
        return {};
    return result;
}

std::optional<std::vector<value>> transaction::single_row(const QString& sql, values arguments, std::size_t columns) {
    std::vector<value> items;
    const auto take = [&](const row_block& rows) {
        // Only the first row is of use, so its items are collected until there are enough;
        // `matched_` tells afterwards whether there were more rows.
        for (int column = 0; items.size() < columns && column < rows.columns(); ++column)
            items.push_back(rows.item(column, 0));
    };
    if (!read(sql, arguments, take))
        return {};
    if (matched_ == 0) {
        // Set after `read` has stored 0. No row isn't an error, so it isn't logged.
        code_ = 100;
        return {};
    }
    if (matched_ > 1 || items.size() != columns) {
        // The server reported no error here, hence the number 0; `end_with` still sets -1 and logs
        // the statement.
        end_with(database_error{0, matched_ > 1 ? "The statement found more than one row"
                                                : "The statement has not as many columns as there are variables"},
                 sql);
        return {};
    }
    return items;
}

bool transaction::savepoint() {
    return end_with(session_->set_savepoint(), "SAVEPOINT");
}
bool transaction::rollback_to_savepoint() {
    return end_with(session_->rollback_to_savepoint(), "ROLLBACK TO SAVEPOINT");
}

void transaction::when_ended(std::function<void(bool committed)> function) {
    session_->when_ended(std::move(function));
}

// One count for all connections of the program, not for this transaction.
long long transaction::round_trips() {
    return odbc_connection::requests();
}

// `select_into` picks one of these overloads for each target by its type.
void assign(QString& target, const value& column) {
    target = column.to_text();
}
void assign(decimal& target, const value& column) {
    target = column.to_decimal();
}
void assign(long& target, const value& column) {
    target = column.to_integer();
}
void assign(long long& target, const value& column) {
    target = column.to_integer();
}
void assign(int& target, const value& column) {
    // Narrowed without a check, so the column's numbers have to fit an `int`.
    target = static_cast<int>(column.to_integer());
}
void assign(value& target, const value& column) {
    target = column;
}

}  // namespace host
