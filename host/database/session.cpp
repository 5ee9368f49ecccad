/*
 * Runs the statements of joined transactions over one connection and settles what became of their
 * work when it breaks. `run` reads a statement with the rules in `tables_`, sends it, repeats it
 * over a new connection if nothing was pending, and lets `fit_columns` adapt values that a column
 * refused. `send` records lock conflicts and lost connections and moves `work_` from pending to
 * lost. `commit` relies on the row in `evidence_`, gathered by `hold` and `insert`, so that
 * `find_out` can compare it after a COMMIT without a clear answer. `end_work` then resets this
 * state and calls the functions in `at_end_`.
 */
#include "host/database/session.h"

#include <QAbstractEventDispatcher>
#include <QElapsedTimer>
#include <QRegularExpression>
#include <QScopeGuard>
#include <QThread>
#include <QUuid>
#include <array>
#include <ranges>

#include "host/system/settings.h"
#include "host/window/waiting.h"

namespace host {

static const database_error work_lost{
    1402, "The connection was lost with unsaved work on it: nothing can be written before a rollback"};

/// All cells of a row up to a column, as texts.
static QByteArray cells(const row_block& rows, int row, int columns) {
    QByteArray texts;
    // The newline after each cell keeps neighbours apart: the cells 1 and 23 give other bytes than
    // 12 and 3.
    for (int column = 0; column < columns; ++column)
        texts += (rows.is_null(column, row) ? "NULL" : rows.item(column, row).to_text().toUtf8()) + '\n';
    return texts;
}

/// Takes the first row of a result whose last column is `id`.
struct first_row {
    long long id = 0;
    bool numbered = false;  ///< the server has given the number
    QByteArray content;

    // A result may arrive in several blocks; once an id is taken, later ones are ignored. For a
    // table with the columns id, code and name, `SELECT *, id` has four: `last` is 3, and
    // `content` holds the cells 0 to 2.
    void operator()(const row_block& rows) {
        if (id != 0)
            return;
        const int last = rows.columns() - 1;
        id = rows.item(last, 0).to_integer();
        numbered = rows.is_numbered(last);
        content = cells(rows, 0, last);
    }
    // Selects `*` without the extra id, so the answer of `ask` has the same cells as `content` and
    // can be compared with it byte for byte.
    QByteArray question(const QByteArray& table) const {
        return "SELECT * FROM " + table + " WHERE id=" + QByteArray::number(id);
    }
};

constexpr auto shortly = std::chrono::seconds{1}, from_time_to_time = std::chrono::seconds{10};

// The name stays the same as long as the session lives. A new connection can therefore find the
// lock of the one before it.
session::session() : name_{"till " + QUuid::createUuid().toByteArray(QUuid::WithoutBraces)} {
    idle_.callOnTimeout([this] {
        idle_.setInterval(from_time_to_time);
        // A COMMIT during pending work would store half of it, so the timer passes over that turn
        // and keeps running.
        if (work_ == work::none)
            connection_.run_meanwhile("COMMIT /* meanwhile */");
    });
}

database_error session::open() {
    if (server_.isEmpty())
        return database_error{0, "The data source is not described"};
    if (auto error = connection_.open(server_ + "DATABASE={" + database_ + "};"))
        return error;
    // This comes before GET_LOCK below, which would otherwise wait for the lock of the former
    // connection. The answer isn't checked, because GET_LOCK shows whether the name is free.
    if (abandoned_)
        send("KILL IS_USED_LOCK('" + name_ + "')");
    // Waiting for a locked row or table ends well before a silent server counts as dead. The rows that a till had
    // locked when it lost its connection are free after 30 seconds. Other modes of SQL would read quoted texts and
    // groups in another way, and safe updates would refuse each UPDATE that finds its rows without an index. The driver
    // refuses a statement that begins with SET NAMES.
    const auto& [is_mysql, version] = connection_.other_end();
    const bool new_name = version >= (is_mysql ? QVersionNumber{8} : QVersionNumber{11, 1});
    // GET_LOCK gives 1 once the lock is free, and autocommit becomes 0. After ten seconds in vain
    // it gives 0, and the server refuses autocommit=2 with error 1231. So this one statement fails
    // if the former connection still holds its lock.
    const QByteArray setup =
        "SET time_zone='+08:00', sql_mode='STRICT_TRANS_TABLES', innodb_lock_wait_timeout=10, lock_wait_timeout=10, "
        "wait_timeout=30, sql_safe_updates=0, " +
        QByteArray{new_name ? "transaction_isolation" : "tx_isolation"} +
        "='READ-COMMITTED', NAMES utf8mb4, autocommit=IF(GET_LOCK('" + name_ + "', 10)=1, 0, 2)";
    constexpr int refused_value = 1231;
    auto error = send(setup).error;
    if (error.number == refused_value)
        error = {0, "服务器还没有结束上一次连接，请稍后再试。", false};
    // Stays set until an `open` succeeds, so each further attempt sends the KILL again.
    abandoned_ = abandoned_ && error;
    if (error)
        connection_.close();
    else
        connection_changed_(true);
    return error;
}

database_error session::open_again() {
    if (unreachable_ && !next_try_.hasExpired())
        return unreachable_;
    QElapsedTimer waited;
    waited.start();
    unreachable_ = open();
    // A failure after 3 seconds makes `open_again` return the same error for the next second. One
    // that came back after 20 ms sets no pause, and the next statement tries again at once.
    if (unreachable_ && waited.hasExpired(500))
        next_try_.setRemainingTime(1000);
    return unreachable_;
}

QString session::refusal() const {
    // On an encrypted connection these errors have the number of the client library, as if the line were broken.
    const auto quoted = [this](int part) { return unreachable_.text.section('\'', part, part); };
    if (unreachable_.text.contains("blocked because of many connection errors"))
        return "服务器拒绝来自 " + quoted(1) + " 的连接，因为从那里中断的连接太多：请在服务器上执行 " + quoted(-2);
    if (unreachable_.text.contains("Too many connections"))
        return "服务器 " + installation().server + " 的连接数已满：请在服务器上提高 max_connections";
    return "";
}

database_error session::connect(const data_source& source) {
    if (is_open() && source.server != server_)
        return database_error{0, "Joined transactions need the same server and account"};
    server_ = source.server;
    if (const auto name = "'" + source.database + "'"; !databases_.contains(name))
        databases_ += name;
    database_error error;
    if (is_open() && !source.database.isEmpty())
        error = send("USE `" + source.database + "`").error;
    if (!error)
        database_ = source.database;
    // USE may have found that the open connection was lost.
    if (!is_open())
        error = unreachable_ = open();
    // A transaction counts as joined even when the server is out of reach, because `run` opens the
    // connection later if `users_` is above 0. It isn't counted when an open connection refuses
    // the database.
    users_ += !error || !is_open();
    return error;
}

void session::disconnect() {
    if (work_ == work::pending) {
        if (send("ROLLBACK").error)
            leave();
        // Transactions that remain joined must roll back before they can write again. Otherwise
        // they could commit what follows without what was dropped here.
        work_ = work::lost;
    }
    if (--users_ == 0)
        connection_.close();
}

odbc_connection::answer session::send(const QByteArray& statement, const std::vector<statement::argument>& arguments,
                                      const std::function<void(const row_block&)>& take) {
    auto answer = connection_.run(statement, arguments, take);
    constexpr int deadlock = 1213;  // the server has rolled back the whole transaction
    constexpr int waited_in_vain = 1205;
    // Both flags describe the latest `send` and are overwritten by the next one, so they have to
    // be read before another statement goes out.
    lock_conflict_ = answer.error.number == deadlock || answer.error.number == waited_in_vain;
    connection_lost_ = answer.error.connection_lost;
    if (connection_lost_) {
        abandoned_ = true;
        connection_changed_(false);
    }
    // After 1205 the work stays pending, because by default the server undoes just the statement
    // that waited. After 1213 nothing of the transaction is left.
    if (work_ == work::pending && (connection_lost_ || answer.error.number == deadlock))
        work_ = work::lost;
    if (QAbstractEventDispatcher::instance())
        idle_.start(statement == "COMMIT" || statement == "ROLLBACK" ? from_time_to_time : shortly);
    return answer;
}

session::answer session::run(const QString& sql, values arguments, const std::function<void(const row_block&)>& take) {
    auto statement = statement::read(sql, arguments, tables_);
    if (!statement)
        return {database_error{0, "The statement has not as many places as there are values"}};
    if (statement->writes && refuses_writing())
        return {work_lost};
    // Must be taken before sending, which changes `work_`.
    const bool repeatable = users_ > 0 && !work_pending();
    const auto work_before = work_;
    auto answer = run(*statement, take);
    // Rows that were already handed to `take` would arrive twice if the statement were repeated.
    if (answer.error.connection_lost && repeatable && answer.rows == 0) {
        // A write on an idle session has gone from none to pending to lost by now. Back at none,
        // `begin_work` can make the second attempt pending again.
        work_ = work_before;
        if (auto error = open_again())
            return {error};
        answer = run(*statement, take);
    }
    if (answer.error)
        answer = fit_columns(sql, arguments, take, statement->inserts_into, answer);
    // A statement with `take` reads rows, like the locking SELECT of `hold`, and an UPDATE that
    // touched no row leaves nothing to prove after a COMMIT.
    wrote_ |= statement->writes && !take && answer.rows > 0;
    return answer;
}

session::answer session::fit_columns(const QString& sql, values arguments,
                                     const std::function<void(const row_block&)>& take, const QByteArray& inserts_into,
                                     answer answer) {
    constexpr int too_long = 1406;
    static const QList<long> other_columns{1364, 1054};  // one needs a value, or one that was filled has been dropped
    static const QList<long> unknown_character{1366, 1267, 1270, 1271, 3854, 3988};
    // When the narrower sets don't help, utf8mb4 brings back the first error.
    constexpr std::array character_sets{"utf8mb3", "gbk", "gb2312", "utf8mb4"};
    std::size_t tried = 0;
    const auto bring_back = qScopeGuard([&] {
        // NAMES also brings back the collation.
        if (tried > 0)
            connection_.run_meanwhile("SET character_set_connection=utf8mb4, NAMES utf8mb4");
    });
    // Each pass applies one remedy and sends the statement again. An INSERT may fail with 1406,
    // then 1364, then 1366: widths are read, required columns are read, and utf8mb3 is tried.
    // Widths and columns are read once per call and each character set is used once, so the loop
    // ends after at most six repetitions.
    for (bool measured = false, completed = inserts_into.isEmpty();;) {
        if (answer.error.number == too_long && !measured) {
            read_widths();
            measured = true;
        } else if (other_columns.contains(answer.error.number) && !completed) {
            read_required_columns(inserts_into);
            completed = true;
        } else if (unknown_character.contains(answer.error.number) && tried < character_sets.size()) {
            connection_.run_meanwhile(QByteArray{"SET character_set_connection="} + character_sets[tried++]);
        } else {
            break;
        }
        // Reads the statement anew, since the rules in `tables_` may have changed since the last
        // attempt.
        answer = run(*statement::read(sql, arguments, tables_, true), take);
    }
    return answer;
}

void session::read_widths() {
    tables_.widths.clear();
    // Texts of the type tinytext are measured in bytes.
    const auto take = [&](const row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) {
            const auto database = rows.item(0, row).to_text(), column = rows.item(1, row).to_text();
            const int width = static_cast<int>(rows.item(2, row).to_integer());
            // With shop as the current database, a varchar(40) is entered as "shop.goods.name" and
            // as "goods.name", so that names without a database are found too.
            tables_.widths[database + '.' + column] = width;
            if (database == QString::fromUtf8(database_).toLower())
                tables_.widths[column] = width;
        }
    };
    // A tinytext holds 255 bytes, and 63 characters of up to four bytes need 252.
    send(
        "SELECT LOWER(table_schema), LOWER(CONCAT(table_name, '.', column_name)), "
        "IF(data_type = 'tinytext', 63, character_maximum_length) FROM information_schema.columns WHERE "
        "character_maximum_length < 65535 AND table_schema IN (" +
            databases_.join(',') + ")",
        {}, take);
}

void session::read_required_columns(const QByteArray& table) {
    auto& required = tables_.required[table];
    // Clearing first also drops the names of columns that no longer exist, which is what error
    // 1054 calls for.
    required.clear();
    const auto take = [&](const row_block& rows) {
        static const QRegularExpression texts{"char|text|binary|blob"};
        for (int row = 0; row < rows.rows(); ++row) {
            const auto column = rows.item(0, row).to_text(), type = rows.item(1, row).to_text();
            // A varchar(20) gets '' and a decimal(10,2) gets 0. A date accepts 0 as well, because
            // the sql_mode set in `open` doesn't contain NO_ZERO_DATE.
            required[column.toLower()] = type == "json" ? "'null'" : type.contains(texts) ? "''" : "0";
        }
    };
    // The server fills an enum by itself. A row that gets 0 for its number would be the only one.
    send("SHOW COLUMNS FROM " + table +
             " WHERE `Null`='NO' AND `Default` IS NULL AND Field<>'id' AND Type NOT LIKE 'enum%' AND "
             "Extra NOT RLIKE 'auto_increment|generated'",
         {}, take);
}

session::answer session::hold(const QString& row, values arguments) {
    first_row held;
    auto answer = run("SELECT *, id FROM " + row + " FOR UPDATE", arguments, std::ref(held));
    // The first held row serves as evidence. For "goods WHERE code=?" the table is the first word,
    // goods. The cells after the work are added in `commit`.
    if (!answer.error && answer.rows > 0 && !evidence_)
        evidence_ = {held.question(row.section(' ', 0, 0).toUtf8()), held.content};
    return answer;
}

session::answer session::run(const statement& statement, const std::function<void(const row_block&)>& take) {
    // Has to precede the sending: `send` marks work as lost only if it is already pending.
    if (statement.writes)
        begin_work();
    if (!statement.inserts_into.isEmpty())
        return insert(statement);
    const auto answer = send(statement.text, statement.arguments, take);
    return {answer.error, answer.rows};
}

bool session::returns_rows(const statement& insert) const {
    const auto& [is_mysql, version] = connection_.other_end();
    // In a statement of more than 32 KB the driver overlooks RETURNING, and the next one finds the connection lost.
    return !is_mysql && version >= QVersionNumber{10, 5} && insert.text.size() < 32'000;
}

session::answer session::insert(const statement& statement) {
    constexpr int unknown_column = 1054;
    first_row inserted;
    // True until a row inserted by this work is the evidence. Such a row replaces a held one;
    // later inserts need just their id.
    const bool proves = !evidence_ || !evidence_->with;
    const QByteArray id = proves ? "*, id" : "id";
    const bool returns = returns_rows(statement);
    odbc_connection::answer answer;
    if (returns) {
        answer = send(statement.text + " RETURNING " + id, {}, std::ref(inserted));
        // The table may have no column id. The server has then refused the whole INSERT, so
        // sending it without RETURNING can't store it twice.
        if (answer.error.number == unknown_column)
            answer = send(statement.text);
    } else {
        answer = send(statement.text);
        if (proves && !answer.error) {
            const auto& table = statement.inserts_into;
            const auto found =
                send("SELECT *, id FROM " + table + " WHERE id=LAST_INSERT_ID()", {}, std::ref(inserted));
            if (found.error.number != unknown_column)
                answer.error = found.error;
        }
    }
    // `without` is empty because `ask` returns no bytes for a row that doesn't exist.
    if (!answer.error && proves && inserted.numbered)
        evidence_ = {inserted.question(statement.inserts_into), "", inserted.content};
    inserted_.reset();
    // If neither applies, `inserted_` stays empty and `last_insert_id` asks the server when it is
    // called.
    if (returns || proves)
        inserted_ = inserted.numbered ? inserted.id : 0;
    return {answer.error, answer.rows};
}

long long session::last_insert_id() {
    if (!inserted_)
        inserted_ = ask("SELECT LAST_INSERT_ID()").value_or("").trimmed().toLongLong();
    return *inserted_;
}

std::optional<QByteArray> session::ask(const QByteArray& question) {
    QByteArray texts;
    const auto take = [&](const row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) texts += cells(rows, row, rows.columns());
    };
    // No value means that the question failed, whereas an empty text means that no row was found.
    // `find_out` depends on the difference.
    if (send(question, {}, take).error)
        return {};
    return texts;
}

session::end session::commit() {
    if (work_ == work::in_doubt)
        return find_out();
    // The held row as the work leaves it.
    if (work_ == work::pending && wrote_ && evidence_ && !evidence_->with)
        evidence_->with = ask(evidence_->question);
    // Tested after the question above, which may itself have found the connection lost.
    if (work_ == work::lost)
        return {outcome::lost, work_lost};
    if (work_ == work::pending) {
        if (auto error = send("COMMIT").error) {
            if (lock_conflict_) {
                rollback();
                return {outcome::lost, error};
            }
            // Also after an error of the server: another server of its cluster may have stored the work.
            leave();
            auto found = find_out();
            // `find_out` reports lost work as a lost connection. If the COMMIT failed with an
            // error of the server instead, the flag is cleared and that error is returned.
            connection_lost_ &= error.connection_lost;
            if (found.became == outcome::lost && !error.connection_lost)
                found.error = error;
            return found;
        }
    }
    end_work(true);
    return {outcome::stored};
}

session::end session::find_out() {
    work_ = work::in_doubt;
    // Work that wrote nothing has nothing to lose and counts as stored. Work that wrote is unclear
    // until a row proves more.
    outcome became = wrote_ ? outcome::unclear : outcome::stored;
    const bool tells = wrote_ && evidence_ && evidence_->with && evidence_->with != evidence_->without;
    const QString question = tells ? " 提交结果未知，查询: " + QString::fromUtf8(evidence_->question) + ";" : "";
    if (tells) {
        const QDeadlineTimer patience{std::chrono::seconds{3}};
        auto now = ask_again(evidence_->question);
        while (!now && !patience.hasExpired()) {
            wait_for([] { QThread::sleep(1); });
            now = ask_again(evidence_->question);
        }
        if (!now) {
            const QString why =
                unreachable_ ? unreachable_.text : "The server doesn't tell whether the work was stored";
            // Leaves without `end_work`: `work_` stays in doubt and the evidence is kept, so the
            // next `commit` asks again.
            return {outcome::unanswered, {2013, why + question, true}};
        }
        // If the work changed a held stock from 5 to 3, reading 3 means stored and 5 means lost. A
        // 4, written by someone else since, matches neither and stays unclear.
        if (now == evidence_->with)
            became = outcome::stored;
        else if (now == evidence_->without)
            became = outcome::lost;
    }
    end_work(became == outcome::stored);
    // Set at the end, because the questions sent above have overwritten it.
    connection_lost_ = became == outcome::lost;
    if (became == outcome::stored)
        return {became};
    return {became,
            {2013, became == outcome::lost ? "The connection was lost before the work was stored"
                                           : "The connection was lost while the work was being stored" + question}};
}

std::optional<QByteArray> session::ask_again(const QByteArray& question) {
    // `open` succeeds once the lock of the former connection is free, so the row read afterwards
    // can't be changed by that connection any more.
    if (!is_open() && (unreachable_ = open()))
        return {};
    // In a cluster, the work may have been stored on another server: this one first waits for it. A server without a
    // cluster doesn't know the setting, and reports an error that doesn't matter.
    send("SET wsrep_sync_wait=1");
    auto now = ask(question);
    if (!now)
        leave();
    return now;
}

void session::rollback() {
    // If ROLLBACK fails, closing the connection has the same effect.
    if (work_ == work::pending && send("ROLLBACK").error)
        leave();
    end_work(false);
}

database_error session::set_savepoint() {
    if (refuses_writing())
        return work_lost;
    // Makes the work pending even before the first write, or the COMMIT of the idle timer would
    // remove the savepoint.
    begin_work();
    functions_at_savepoint_ = at_end_.size();
    evidence_at_savepoint_ = evidence_;
    return send("SAVEPOINT optional_step").error;
}

database_error session::rollback_to_savepoint() {
    if (refuses_writing())
        return work_lost;
    if (auto error = send("ROLLBACK TO SAVEPOINT optional_step").error)
        return error;
    // A row inserted after the savepoint is gone and can't prove anything, so the earlier evidence
    // returns.
    evidence_ = evidence_at_savepoint_;
    // With three functions at the savepoint and five now, the fifth and the fourth are told false,
    // and the first three wait for the end of the work.
    run_functions(functions_at_savepoint_, false);
    return {};
}

void session::leave() {
    // Must be read before closing, after which `is_open` would be false and the next `open` would
    // send no KILL.
    abandoned_ |= is_open();
    connection_.close();
}

void session::begin_work() {
    // Lost work and work in doubt keep their state here, so a further statement can't make them
    // look pending again.
    if (work_ == work::none && is_open())
        work_ = work::pending;
}

void session::end_work(bool committed) {
    work_ = work::none;
    wrote_ = false;
    evidence_.reset();
    // Called last, so that a function which begins new work doesn't have its state wiped.
    run_functions(0, committed);
}

void session::run_functions(std::size_t first_function, bool committed) {
    // Copies the functions and shortens the list before calling them, because a function may
    // register another one through `when_ended`. The latest runs first.
    const std::vector<std::function<void(bool)>> functions(at_end_.begin() + first_function, at_end_.end());
    at_end_.resize(first_function);
    for (const auto& function : functions | std::views::reverse) function(committed);
}

}  // namespace host
