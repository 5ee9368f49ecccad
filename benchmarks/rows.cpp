/*
 * Compares the data store with other ways to read, hold, filter and sort the same members. Reading
 * competes with a bare ODBC loop and with Qt's SQL model, memory with the plain size of the
 * values, and filtering and sorting with a Qt proxy over a model in memory. The functions share
 * one data store and leave it filled for the next. expect() ends the program when row counts
 * differ, so that a time for incomplete work does not get into the table.
 */
#include "benchmarks/measure.h"

#include <malloc.h>
#include <sql.h>
#include <sqlext.h>

#include <QSqlDatabase>
#include <QSqlError>
#include <QSqlQueryModel>
#include <vector>

#include "benchmarks/comparison.h"
#include "benchmarks/members.h"
#include "host/system/settings.h"

namespace {

QByteArray connection_text() {
    const auto& server = host::installation();
    // The braces let the password contain characters such as a semicolon, which would otherwise
    // end the value.
    return QString{"DRIVER={MariaDB Unicode};SERVER=%1;PORT=%2;DATABASE=store;UID=%3;PWD={%4};CHARSET=utf8mb4"}
        .arg(server.server)
        .arg(server.port)
        .arg(server.account, server.password)
        .toUtf8();
}

/// Reads the rows as fast as the driver hands them over, and keeps none of them.
class bare_loop {
public:
    bare_loop() {
        SQLAllocHandle(SQL_HANDLE_ENV, SQL_NULL_HANDLE, &environment_);
        // ODBC wants the version set before a connection handle is allocated from the environment.
        SQLSetEnvAttr(environment_, SQL_ATTR_ODBC_VERSION, reinterpret_cast<SQLPOINTER>(SQL_OV_ODBC3), 0);
        SQLAllocHandle(SQL_HANDLE_DBC, environment_, &connection_);
        auto text = connection_text();
        if (!SQL_SUCCEEDED(SQLDriverConnect(connection_, nullptr, reinterpret_cast<SQLCHAR*>(text.data()), SQL_NTS,
                                            nullptr, 0, nullptr, SQL_DRIVER_NOPROMPT)))
            qFatal("The bare loop has no connection.");
    }
    ~bare_loop() {
        // The reverse of the constructor's order: ODBC frees a connection handle once it is
        // disconnected, and the environment once it has no connections left.
        SQLDisconnect(connection_);
        SQLFreeHandle(SQL_HANDLE_DBC, connection_);
        SQLFreeHandle(SQL_HANDLE_ENV, environment_);
    }

    /// Returns the number of rows.
    long run(QByteArray select) const {
        constexpr std::size_t columns = 8, rows = 256, width = 181;
        // Static, since 8 * 256 * 181 bytes are some 370 kB, much for a stack. Calls therefore
        // share the buffers and must not overlap. A cell holds 180 bytes and the terminating zero.
        static char cells[columns][rows][width];
        static SQLLEN lengths[columns][rows];
        SQLHSTMT statement = nullptr;
        SQLAllocHandle(SQL_HANDLE_STMT, connection_, &statement);
        // Each fetch fills up to 256 rows at once and writes their number to `fetched`. 100,000
        // rows take 391 fetches, the last with 160 rows; the one after it reports no data and ends
        // the loop.
        SQLSetStmtAttr(statement, SQL_ATTR_ROW_ARRAY_SIZE, reinterpret_cast<SQLPOINTER>(rows), 0);
        SQLULEN fetched = 0;
        SQLSetStmtAttr(statement, SQL_ATTR_ROWS_FETCHED_PTR, &fetched, 0);
        for (std::size_t i = 0; i < columns; ++i)
            SQLBindCol(statement, static_cast<SQLUSMALLINT>(i + 1), SQL_C_CHAR, cells[i], width, lengths[i]);
        // An error here or in a fetch also ends the loop, with too small a count, which expect()
        // in the caller catches.
        SQLExecDirect(statement, reinterpret_cast<SQLCHAR*>(select.data()), SQL_NTS);
        long count = 0;
        while (SQL_SUCCEEDED(SQLFetch(statement))) count += static_cast<long>(fetched);
        SQLFreeHandle(SQL_HANDLE_STMT, statement);
        return count;
    }

private:
    SQLHENV environment_ = nullptr;
    SQLHDBC connection_ = nullptr;
};

double used_memory() {
    // glibc counts large blocks that it maps on their own in hblkhd, apart from uordblks. Without
    // them, the big arrays of a list could be missing from the sum.
    const auto info = mallinfo2();
    return static_cast<double>(info.uordblks + info.hblkhd);
}

/// The bytes of all values: texts in UTF-8, numbers in the four bytes that each of these needs.
double value_bytes(const members::model& rows) {
    double bytes = 0;
    for (const auto& one : rows.all())
        bytes += static_cast<double>(one.username.toUtf8().size() + one.phone.toUtf8().size() +
                                     one.plate_number.toUtf8().size() + one.card_number.toUtf8().size() + 4 * 4);
    return bytes;
}

void expect(long found, long wanted) {
    if (found != wanted)
        qFatal("%ld rows instead of %ld", found, wanted);
}

}  // namespace

void measure_reading(host::data_store& rows) {
    // Connects before the clock starts, so the race compares reading alone.
    const bare_loop bare;
    const auto ours = [&] { return duration([&] { expect(rows.retrieve(), members::count); }); };
    compare("retrieve into a list", "a bare loop over ODBC that keeps nothing",
            race(30, ours, [&] { return duration([&] { expect(bare.run(members::select), members::count); }); }), "ms",
            {reach::at_most, 2});

    auto database = QSqlDatabase::addDatabase("QODBC");
    database.setDatabaseName(connection_text());
    if (!database.open())
        qFatal("Qt has no connection: %s", qPrintable(database.lastError().text()));
    // The model fetches a value only when data() is called.
    const auto model = [&] {
        // A new model in each round reads everything again. It fetches in portions, so the loop
        // goes on until none is left; before that, rowCount() would be too small.
        return duration([&] {
            QSqlQueryModel list;
            list.setQuery(members::select, database);
            while (list.canFetchMore()) list.fetchMore();
            expect(list.rowCount(), members::count);
            for (int row = 0; row < list.rowCount(); ++row)
                for (int column = 0; column < list.columnCount(); ++column) list.data(list.index(row, column));
        });
    };
    compare("retrieve into a list", "Qt's SQL model, fully fetched", race(5, ours, model), "ms", {reach::faster, 6});
}

void measure_memory(host::data_store& rows, const members::model& held) {
    // Empties the list before the first reading of the memory, so that rows from the measurement
    // before do not hide what the new ones need.
    rows.reset();
    const double before = used_memory();
    expect(rows.retrieve(), members::count);
    compare("memory of the list", "the bytes of the values", {(used_memory() - before) / 1e6, value_bytes(held) / 1e6},
            "MB", {reach::at_most, 2});
}

void measure_searching(host::data_store& rows, members::filter& other) {
    // Each text as it grows key by key, and an empty one at the end.
    QStringList keys;
    // The words give 6 + 2 + 4 + 4 = 16 texts, and the empty one makes 17. Since it comes last,
    // both lists end up complete again, ready for sorting.
    for (const QString word : {"138066", "王芳", "苏E12", "1658"})
        for (qsizetype i = 1; i <= word.size(); ++i) keys += word.first(i);
    keys += "";
    const auto per_key = [&](const std::function<long(const QString&)>& search) {
        return duration([&] {
                   for (const auto& text : keys) search(text);
               }) /
               static_cast<double>(keys.size());
    };
    const auto ours = [&](const QString& text) {
        rows.set_filter(host::contains_filter({"username", "phone", "plate_number", "card_number"}, text));
        rows.filter();
        return rows.row_count();
    };
    const auto theirs = [&](const QString& text) {
        other.search(text);
        // Asking for the number of rows belongs to the work: invalidate() drops the proxy's
        // mapping, and the proxy filters again when it is asked.
        return static_cast<long>(other.rowCount());
    };
    // Before the race, both ways must find equally many members for each text, or their times
    // would not be comparable.
    for (const auto& text : keys) expect(ours(text), theirs(text));
    compare("filter by a typed text, per key", "Qt's proxy over a model in memory",
            race(8, [&] { return per_key(ours); }, [&] { return per_key(theirs); }), "ms", {reach::faster, 1});
}

void measure_sorting(host::data_store& rows, members::filter& other) {
    // `order` and `column` must name the same column for both sides: 0 is username, and 4 is
    // level_id, for which the model returns the level's text, just as lookupdisplay gives it.
    const struct {
        const char *what, *order;
        int column;
    } orders[] = {{"sort by name", "username A", 0},
                  {"sort by a drop-down's shown text", "lookupdisplay(level_id) A", 4}};
    for (const auto& [what, order, column] : orders) {
        const auto ours = [&, order = order] {
            // Puts the rows back in the order of their ids, outside the measured time. Otherwise
            // each round after the first would sort rows that are already in order.
            rows.set_sort("id A");
            rows.sort();
            rows.set_sort(order);
            return duration([&] { rows.sort(); });
        };
        const auto theirs = [&, column = column] {
            // Column -1 brings back the order of the source model, for the same reason.
            other.sort(-1);
            return duration([&] { other.sort(column); });
        };
        compare(what, "the same proxy", race(5, ours, theirs), "ms", {reach::faster, 3});
    }
}
