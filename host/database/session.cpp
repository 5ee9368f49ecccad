#include "host/database/session.h"

#include <QAbstractEventDispatcher>
#include <QElapsedTimer>
#include <QRegularExpression>
#include <QThread>
#include <QUuid>
#include <map>

#include "host/value/text.h"
#include "host/window/waiting.h"

namespace host {

static const database_error work_lost{
    1402, "The connection was lost with unsaved work on it: nothing can be written before a rollback"};

/// All cells of a row up to a column, as texts.
static QByteArray cells(const row_block& rows, int row, int columns) {
    QByteArray texts;
    for (int column = 0; column < columns; ++column)
        texts += (rows.is_null(column, row) ? "NULL" : rows.item(column, row).to_text().toUtf8()) + '\n';
    return texts;
}

session::session() : name_{"till " + QUuid::createUuid().toByteArray(QUuid::WithoutBraces)} {
    rest_.setSingleShot(true);
    rest_.setInterval(1000);
    rest_.callOnTimeout([this] {
        if (work_ == work::none)
            connection_.run_meanwhile("COMMIT /* meanwhile */");
    });
}

database_error session::open(const QByteArray& database) {
    if (server_.isEmpty())
        return database_error{0, "The data source is not described"};
    if (auto error = connection_.open(server_ + "DATABASE={" + database + "};"))
        return error;
    database_ = database;
    if (abandoned_)
        send("KILL IS_USED_LOCK('" + name_ + "')");
    // Waiting for a row or a table ends well before a silent server counts as dead. Where the server knows how, a till
    // that vanished does not keep its rows from the others.
    const QByteArray setup =
        "SET tx_isolation='READ-COMMITTED', time_zone='+08:00', innodb_lock_wait_timeout=10, lock_wait_timeout=10"
        "/*M!100300 , idle_write_transaction_timeout=30 */, autocommit=0";
    database_error error = send(setup).error;
    if (!error && ask({{}, "SELECT GET_LOCK('" + name_ + "', 10)"}) != "1\n")
        error = {0, "服务器还没有结束上一次连接，请稍后再试。", false};
    abandoned_ = abandoned_ && error;
    if (error)
        connection_.close();
    else
        line_changed_(true);
    return error;
}

database_error session::open_again() {
    if (!next_try_.hasExpired())
        return unreachable_;
    QElapsedTimer waited;
    waited.start();
    unreachable_ = open(database_);
    if (unreachable_ && waited.hasExpired(500))
        next_try_.setRemainingTime(1000);
    return unreachable_;
}

database_error session::use(const QByteArray& database) {
    if (database.isEmpty() || database == database_)
        return {};
    if (auto error = send("USE `" + database + "`").error)
        return error;
    database_ = database;
    return {};
}

database_error session::connect(const data_source& source) {
    if (is_open() && source.server != server_)
        return database_error{0, "Joined transactions need the same server and account"};
    server_ = source.server;
    database_error error;
    if (is_open())
        error = use(source.database);
    // The open one may have turned out to be lost.
    if (!is_open())
        error = open(source.database);
    users_ += !error || !is_open();
    return error;
}

void session::disconnect() {
    if (work_ == work::pending) {
        if (send("ROLLBACK").error)
            leave();
        work_ = work::lost;
    }
    if (--users_ == 0)
        connection_.close();
}

odbc_connection::answer session::send(const QByteArray& statement, const std::vector<QByteArray>& texts,
                                      const std::function<void(const row_block&)>& take) {
    auto answer = connection_.run(statement, texts, take);
    constexpr int deadlock = 1213;  // the server has dropped the whole transaction
    constexpr int waited_in_vain = 1205;
    blocked_ = answer.error.number == deadlock || answer.error.number == waited_in_vain;
    cut_off_ = answer.error.connection_lost;
    if (cut_off_) {
        abandoned_ = true;
        line_changed_(false);
    }
    if (work_ == work::pending && (cut_off_ || answer.error.number == deadlock))
        work_ = work::lost;
    if (statement == "COMMIT" || statement == "ROLLBACK")
        rest_.stop();
    else if (QAbstractEventDispatcher::instance())
        rest_.start();
    return answer;
}

session::answer session::run(const QByteArray& database, const QString& sql, values arguments,
                             const std::function<void(const row_block&)>& take) {
    auto statement = statement::read(sql, arguments);
    if (!statement)
        return {database_error{0, "The statement has not as many places as there are values"}};
    if (statement->writes && refuses_writing())
        return {work_lost};
    const bool repeatable = users_ > 0 && !work_pending();
    const auto work_before = work_;
    auto answer = run(database, *statement, take);
    if (answer.error.connection_lost && repeatable && answer.rows == 0) {
        work_ = work_before;
        if (auto error = open_again())
            return {error};
        answer = run(database, *statement, take);
    }
    constexpr int too_long = 1406;
    if (answer.error.number == too_long && cut_texts(*statement))
        answer = run(database, *statement, take);
    wrote_ |= statement->writes && !take && answer.rows > 0;
    return answer;
}

bool session::cut_texts(statement& statement) {
    std::map<QByteArray, int> widths;
    const auto take = [&](const row_block& rows) {
        static const QRegularExpression width{"char\\((\\d+)\\)"};
        for (int row = 0; row < rows.rows(); ++row)
            if (const auto found = width.match(rows.item(1, row).to_text()); found.hasMatch())
                widths[rows.item(0, row).to_text().toUpper().toUtf8()] = found.captured(1).toInt();
    };
    if (send("SHOW COLUMNS FROM " + statement.table, {}, take).error)
        return false;
    for (std::size_t i = 0; i < statement.texts.size(); ++i)
        if (const auto width = widths.find(statement.columns[i]); width != widths.end())
            statement.texts[i] = cut(QString::fromUtf8(statement.texts[i]), width->second).toUtf8();
    return true;
}

session::answer session::run(const QByteArray& database, const statement& statement,
                             const std::function<void(const row_block&)>& take) {
    if (!statement.names_databases)
        if (auto error = use(database))
            return {error};
    const bool proves = proves_ && !knows_new_row() && !statement.concerned.isEmpty();
    evidence changed;
    if (proves) {
        changed = {statement.names_databases ? QByteArray{} : database_,
                   statement.concerned,
                   {statement.texts.begin() + statement.concerned_texts, statement.texts.end()}};
        changed.without = ask(changed);
    }
    if (statement.writes)
        begin_work();
    if (!statement.inserts_into.isEmpty())
        return insert(statement);
    const auto answer = send(statement.text, statement.texts, take);
    if (proves && !answer.error && answer.rows > 0)
        proof_.push_back(std::move(changed));
    return {answer.error, answer.rows};
}

session::answer session::insert(const statement& statement) {
    constexpr int reports_keys = 100500, unknown_column = 1054;
    const QByteArray table =
        statement.names_databases ? statement.inserts_into : "`" + database_ + "`." + statement.inserts_into;
    long long key = 0;
    std::optional<QByteArray> content;  // of the first new row
    odbc_connection::answer answer;
    bool reports = connection_.version() >= reports_keys && !without_key_.contains(table);
    if (reports) {
        const auto take = [&](const row_block& rows) {
            if (content)
                return;
            const int last = rows.columns() - 1;
            key = rows.item(last, 0).to_integer();
            content = cells(rows, 0, last);
        };
        answer = send(statement.text + (knows_new_row() ? " RETURNING _rowid" : " RETURNING *, _rowid"),
                      statement.texts, take);
        if (answer.error.number == unknown_column && answer.error.text.contains("_rowid"))
            without_key_.insert(table);
        reports = !without_key_.contains(table);
    }
    if (!reports) {
        answer = send(statement.text, statement.texts);
        // The second column clears the key, lest it is taken for that of a later INSERT.
        const auto take = [&](const row_block& rows) { key = rows.item(0, 0).to_integer(); };
        if (!answer.error)
            answer.error = send("SELECT LAST_INSERT_ID(), LAST_INSERT_ID(0)", {}, take).error;
    }
    if (!answer.error && key != 0 && !knows_new_row() && !without_key_.contains(table)) {
        // A server that has crashed may give the key to somebody else's row.
        evidence row{{}, "SELECT * FROM " + table + " WHERE _rowid=" + QByteArray::number(key), {}, ""};
        row.with = content ? content : ask(row);
        proof_ = {row};
    }
    return {answer.error, answer.rows, key};
}

std::optional<QByteArray> session::ask(const evidence& evidence) {
    if (use(evidence.database))
        return {};
    QByteArray texts;
    const auto take = [&](const row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) texts += cells(rows, row, rows.columns());
    };
    if (send(evidence.question, evidence.texts, take).error)
        return {};
    return texts;
}

std::optional<evidence> session::proof() const {
    return proof_.size() == 1 && proof_[0].without && proof_[0].with ? std::optional{proof_[0]} : std::nullopt;
}

void session::prepare_proof() {
    for (auto& evidence : proof_) {
        if (evidence.with || refuses_writing())
            return;
        // A change that left its rows as they were proves nothing, unless all have.
        const auto now = ask(evidence);
        if (now != evidence.without || &evidence == &proof_.back()) {
            evidence.with = now;
            proof_ = {std::move(evidence)};
            return;
        }
    }
}

session::end session::commit() {
    if (work_ == work::in_doubt)
        return find_out();
    if (work_ == work::lost)
        return {outcome::lost, work_lost};
    if (work_ == work::pending) {
        if (auto error = send("COMMIT").error) {
            if (blocked_) {
                rollback();
                return {outcome::lost, error};
            }
            // Whatever else the server says, others of its cluster may have stored the work.
            leave();
            auto found = find_out();
            cut_off_ &= error.connection_lost;
            if (found.error && !error.connection_lost)
                found.error = error;
            return found;
        }
    }
    end_work(true);
    return {outcome::stored};
}

session::end session::find_out() {
    work_ = work::in_doubt;
    outcome became = wrote_ ? outcome::unclear : outcome::stored;
    if (const auto proof = this->proof()) {
        const QDeadlineTimer patience{std::chrono::seconds{3}};
        auto now = ask_anew(*proof);
        while (!now && !patience.hasExpired()) {
            wait_for([] { QThread::sleep(1); });
            now = ask_anew(*proof);
        }
        if (!now)
            return {outcome::unanswered,
                    unreachable_ ? unreachable_
                                 : database_error{2013, "It could not be found out whether the work was stored", true}};
        became = proof->judge(*now);
    }
    end_work(became == outcome::stored);
    cut_off_ = became == outcome::lost;
    if (became == outcome::stored)
        return {became};
    return {became,
            {2013, became == outcome::lost ? "The connection was lost before the work was stored"
                                           : "The connection was lost while storing: see whether the work is there"}};
}

std::optional<QByteArray> session::ask_anew(const evidence& evidence) {
    if (!is_open() && (unreachable_ = open(database_)))
        return {};
    // What another server of a cluster has stored arrives a little later here. Others don't know the setting.
    send("SET wsrep_sync_wait=1");
    auto now = ask(evidence);
    if (!now)
        leave();
    return now;
}

void session::rollback() {
    // The end of the connection has the same effect.
    if (work_ == work::pending && send("ROLLBACK").error)
        leave();
    end_work(false);
}

database_error session::set_savepoint() {
    if (refuses_writing())
        return work_lost;
    begin_work();
    functions_at_savepoint_ = at_end_.size();
    proof_at_savepoint_ = proof_;
    return send("SAVEPOINT optional_step").error;
}

database_error session::rollback_to_savepoint() {
    if (refuses_writing())
        return work_lost;
    if (auto error = send("ROLLBACK TO SAVEPOINT optional_step").error)
        return error;
    proof_ = proof_at_savepoint_;
    tell(functions_at_savepoint_, false);
    return {};
}

void session::leave() {
    abandoned_ |= is_open();
    connection_.close();
}

void session::begin_work() {
    if (work_ == work::none && is_open())
        work_ = work::pending;
}

void session::end_work(bool committed) {
    work_ = work::none;
    proves_ = wrote_ = false;
    proof_.clear();
    tell(0, committed);
}

void session::tell(std::size_t first_function, bool committed) {
    const std::vector<std::function<void(bool)>> functions(at_end_.begin() + first_function, at_end_.end());
    at_end_.resize(first_function);
    for (const auto& function : functions) function(committed);
}

}  // namespace host
