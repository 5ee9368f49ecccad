#include "host/database/odbc_connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sqlext.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <exception>
#include <filesystem>
#include <utility>

#include "host/database/row_block.h"
#include "host/window/waiting.h"

namespace host {

namespace {

long long sent = 0;

/// The numbers from 2000 and from 5000 on are errors of the client library, those below 1000 of the driver: after them
/// the connection counts as lost, and the server may have done the request or not.
database_error diagnosis(SQLSMALLINT type, SQLHANDLE handle) {
    std::array<SQLCHAR, 6> state{};
    std::array<SQLCHAR, 1024> text{};
    SQLINTEGER number = 0;
    SQLSMALLINT length = 0;
    SQLGetDiagRec(type, handle, 1, state.data(), &number, text.data(), text.size(), &length);
    const long thousands = number / 1000;
    const bool said_by_server = thousands > 0 && thousands != 2 && thousands != 5;
    return {number,
            text[0] ? QString::fromUtf8(reinterpret_cast<const char*>(text.data())) : "The driver gives no reason",
            !said_by_server};
}

bool is_answered(QByteArray statement, SQLHDBC connection) {
    SQLHSTMT handle = nullptr;
    SQLAllocHandle(SQL_HANDLE_STMT, connection, &handle);
    const bool answered = SQL_SUCCEEDED(SQLExecDirect(handle, reinterpret_cast<SQLCHAR*>(statement.data()), SQL_NTS));
    SQLFreeHandle(SQL_HANDLE_STMT, handle);
    return answered;
}

/// Notices a dead connection within ten seconds, while a slow server may take its time. The driver doesn't hand out its
/// socket, so all sockets of the program get the options.
void watch_connections() {
    constexpr std::pair<int, int> options[] = {
        {TCP_KEEPIDLE, 4}, {TCP_KEEPINTVL, 2}, {TCP_KEEPCNT, 3}, {TCP_USER_TIMEOUT, 10'000}};
    for (const auto& file : std::filesystem::directory_iterator{"/proc/self/fd"})
        for (const auto& [option, setting] : options)
            setsockopt(std::stoi(file.path().filename()), IPPROTO_TCP, option, &setting, sizeof setting);
}

/// The argument and its length stay where they are until the statement has run.
void bind_argument(SQLHSTMT handle, SQLUSMALLINT place, const statement::argument& argument, SQLLEN& length) {
    if (const auto* number = std::get_if<long long>(&argument)) {
        SQLBindParameter(handle, place, SQL_PARAM_INPUT, SQL_C_SBIGINT, SQL_BIGINT, 0, 0,
                         const_cast<long long*>(number), 0, nullptr);
        return;
    }
    const auto& text = std::get<QByteArray>(argument);
    length = text.size();
    SQLBindParameter(handle, place, SQL_PARAM_INPUT, SQL_C_CHAR, SQL_VARCHAR, std::max<SQLLEN>(length, 1), 0,
                     const_cast<char*>(text.data()), length, &length);
}

/// The rows of a result, fetched in blocks: whole numbers as such, everything else as narrow text.
///
/// Columns start as wide as their type allows, at most `widest_at_first`. When a longer value turns up, its column is
/// widened and the block is fetched once more.
class result final : public row_block {
public:
    result(SQLHSTMT statement, int columns) : row_block{columns}, statement_{statement} {
        for (int number = 1; number <= columns; ++number) {
            column& c = columns_[number - 1];
            SQLLEN type = 0, octets = 0, display = 0, numbered = SQL_FALSE;
            SQLColAttribute(statement_, number, SQL_DESC_CONCISE_TYPE, nullptr, 0, nullptr, &type);
            SQLColAttribute(statement_, number, SQL_DESC_OCTET_LENGTH, nullptr, 0, nullptr, &octets);
            SQLColAttribute(statement_, number, SQL_DESC_DISPLAY_SIZE, nullptr, 0, nullptr, &display);
            SQLColAttribute(statement_, number, SQL_DESC_AUTO_UNIQUE_VALUE, nullptr, 0, nullptr, &numbered);
            c.type = type;
            c.numbered = numbered == SQL_TRUE;
            c.whole = type == SQL_INTEGER || type == SQL_SMALLINT || type == SQL_TINYINT;
            const auto text = std::clamp<SQLLEN>(std::max(octets, display), 31, widest_at_first);
            c.width = c.whole ? SQLLEN{sizeof(long long)} : text + 1;
        }
        SQLSetStmtAttr(statement_, SQL_ATTR_ROWS_FETCHED_PTR, &rows_, 0);
        bind();
    }
    ~result() { SQLSetStmtAttr(statement_, SQL_ATTR_ROWS_FETCHED_PTR, nullptr, 0); }
    result(const result&) = delete;
    result& operator=(const result&) = delete;

    /// Fetches a block. False when no more follow it, or after an error.
    bool next() {
        if (rows_ > 0 && std::exchange(most_rows_, many) != many)
            bind();
        outcome_ = SQLFetch(statement_);
        while (SQL_SUCCEEDED(outcome_) && widen()) {
            bind();
            outcome_ = SQLFetchScroll(statement_, SQL_FETCH_RELATIVE, 0);
        }
        if (!SQL_SUCCEEDED(outcome_))
            rows_ = 0;
        return rows_ == asked_;
    }
    bool failed() const { return !SQL_SUCCEEDED(outcome_) && outcome_ != SQL_NO_DATA; }

private:
    static constexpr SQLLEN widest_at_first = 1024;
    static constexpr SQLLEN block_size = 8 << 20;
    static constexpr SQLLEN few = 32, many = 1024;

    void bind() {
        SQLLEN width = 0;
        for (const column& c : columns_) width += c.width;
        const SQLLEN rows = std::clamp<SQLLEN>(block_size / width, 1, most_rows_);
        asked_ = static_cast<SQLULEN>(rows);
        SQLSetStmtAttr(statement_, SQL_ATTR_ROW_ARRAY_SIZE, reinterpret_cast<SQLPOINTER>(rows), 0);
        for (std::size_t i = 0; i < columns_.size(); ++i) {
            column& c = columns_[i];
            c.cells.resize(rows * c.width);
            c.lengths.resize(rows);
            SQLBindCol(statement_, i + 1, c.whole ? SQL_C_SBIGINT : SQL_C_CHAR, c.cells.data(), c.width,
                       c.lengths.data());
        }
    }

    bool widen() {
        bool widened = false;
        for (column& c : columns_) {
            const SQLLEN longest = *std::max_element(c.lengths.begin(), c.lengths.begin() + rows());
            if (c.whole || longest < c.width)
                continue;
            c.width = longest + longest / 2 + 1;
            widened = true;
        }
        return widened;
    }

    SQLHSTMT statement_;
    SQLLEN most_rows_ = few;  ///< in a block: most results are short, and memory for many rows takes time to fill
    SQLULEN asked_ = 0;
    SQLRETURN outcome_ = SQL_SUCCESS;
};

}  // namespace

// When a statement fails, the driver may keep its connection locked for the thread that has sent it. So all calls to
// the driver run in wait_for, which always uses the same thread.

database_error odbc_connection::open(const QByteArray& parameters) {
    close();
    database_error error;
    wait_for([&] {
        SQLAllocHandle(SQL_HANDLE_ENV, SQL_NULL_HANDLE, &environment_);
        SQLSetEnvAttr(environment_, SQL_ATTR_ODBC_VERSION, reinterpret_cast<SQLPOINTER>(SQL_OV_ODBC3), 0);
        SQLAllocHandle(SQL_HANDLE_DBC, environment_, &connection_);
        QByteArray text = parameters;
        const auto outcome = SQLDriverConnect(connection_, nullptr, reinterpret_cast<SQLCHAR*>(text.data()), SQL_NTS,
                                              nullptr, 0, nullptr, SQL_DRIVER_NOPROMPT);
        if (!SQL_SUCCEEDED(outcome)) {
            error = diagnosis(SQL_HANDLE_DBC, connection_);
            return;
        }
        watch_connections();
        std::array<char, 64> name{}, version{};
        SQLGetInfo(connection_, SQL_DBMS_NAME, name.data(), name.size(), nullptr);
        SQLGetInfo(connection_, SQL_DBMS_VER, version.data(), version.size(), nullptr);
        server_ = {QByteArrayView{name.data()} != "MariaDB", QVersionNumber::fromString(version.data())};
    });
    if (error)
        close();
    return error;
}

void odbc_connection::close() {
    if (!environment_)
        return;
    wait_for([&] {
        if (connection_) {
            SQLDisconnect(connection_);
            SQLFreeHandle(SQL_HANDLE_DBC, connection_);
        }
        SQLFreeHandle(SQL_HANDLE_ENV, environment_);
        connection_ = environment_ = nullptr;
        prepared_.clear();  // disconnecting has freed them
    });
}

odbc_connection::answer odbc_connection::run(const QByteArray& statement,
                                             const std::vector<statement::argument>& arguments,
                                             const std::function<void(const row_block&)>& take) {
    if (!is_open())
        return {database_error{2006, "MySQL server has gone away", true}};
    ++sent;
    answer answer;
    std::exception_ptr refusal;  // thrown by `take`
    wait_for([&] {
        const bool prepares = server_.is_mysql && take;
        SQLHSTMT handle = prepares ? take_prepared(statement) : nullptr;
        const bool prepared = handle;
        if (!prepared) {
            SQLAllocHandle(SQL_HANDLE_STMT, connection_, &handle);
            // The driver keeps the whole result; a block can be fetched again.
            SQLSetStmtAttr(handle, SQL_ATTR_CURSOR_TYPE, reinterpret_cast<SQLPOINTER>(SQL_CURSOR_STATIC), 0);
        }
        std::vector<SQLLEN> lengths(arguments.size());
        for (std::size_t i = 0; i < arguments.size(); ++i) bind_argument(handle, i + 1, arguments[i], lengths[i]);
        QByteArray text = statement;
        auto* const letters = reinterpret_cast<SQLCHAR*>(text.data());
        SQLRETURN outcome = prepares && !prepared ? SQLPrepare(handle, letters, text.size()) : SQL_SUCCESS;
        if (SQL_SUCCEEDED(outcome))
            outcome = prepares ? SQLExecute(handle) : SQLExecDirect(handle, letters, text.size());
        SQLSMALLINT columns = 0;
        if (!SQL_SUCCEEDED(outcome) && outcome != SQL_NO_DATA) {
            answer.error = diagnosis(SQL_HANDLE_STMT, handle);
        } else if (SQLNumResultCols(handle, &columns); columns > 0) {
            // `take` runs on this thread: to hand each block to another one was slower than fetching and taking it.
            result rows{handle, columns};
            try {
                for (bool more = true; more;) {
                    more = rows.next();
                    answer.rows += rows.rows();
                    if (take && rows.rows() > 0)
                        take(rows);
                }
            } catch (...) {
                refusal = std::current_exception();
            }
            if (rows.failed())
                answer.error = diagnosis(SQL_HANDLE_STMT, handle);
        } else {
            SQLLEN matched = 0;
            SQLRowCount(handle, &matched);
            answer.rows = std::max<SQLLEN>(matched, 0);
        }
        if (prepares && !answer.error)
            keep_prepared(statement, handle);
        else
            SQLFreeHandle(SQL_HANDLE_STMT, handle);
        // With some errors the server ends the connection.
        if (answer.error && !answer.error.connection_lost)
            answer.error.connection_lost = !is_answered("SET @answers=1", connection_);
    });
    if (refusal)
        std::rethrow_exception(refusal);
    if (answer.error.connection_lost)
        close();
    return answer;
}

void* odbc_connection::take_prepared(const QByteArray& statement) {
    const auto found = std::ranges::find(prepared_, statement, &prepared::text);
    return found == prepared_.end() ? nullptr : std::exchange(*found, {}).handle;
}

void odbc_connection::keep_prepared(const QByteArray& statement, void* handle) {
    for (const SQLUSMALLINT part : {SQL_CLOSE, SQL_UNBIND, SQL_RESET_PARAMS}) SQLFreeStmt(handle, part);
    std::erase(prepared_, prepared{});
    prepared_.insert(prepared_.begin(), {statement, handle});
    if (prepared_.size() > most_prepared) {
        SQLFreeHandle(SQL_HANDLE_STMT, prepared_.back().handle);
        prepared_.pop_back();
    }
}

void odbc_connection::run_meanwhile(const QByteArray& statement) {
    // If the connection is lost, the next request reports it.
    if (is_open())
        host::run_meanwhile([connection = connection_, statement] { is_answered(statement, connection); });
}

long long odbc_connection::requests() {
    return sent;
}

}  // namespace host
