/*
 * Reads and changes the shop's database for the tests, on a connection of its own, and reports
 * failed statements through fail_row(). The constructor lets the server write one long query that
 * counts the rows of the tables and sums up their columns. changes() runs that query again and
 * returns the figures that differ from the last ones.
 */
#include "tests/support/books.h"

#include "host/value/text.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/fail_row.h"

static QStringList cells(host::transaction& connection, const QString& sql,
                         std::initializer_list<host::value> arguments = {}) {
    const auto rows = connection.select(sql, arguments);
    if (!rows) {
        fail_row(connection.sqlerrtext());
        return {};
    }
    // Ends the transaction of this read, so that the next one sees what the program has committed
    // since.
    connection.rollback();
    QStringList texts;
    for (const auto& row : *rows)
        for (const auto& cell : row) texts += cell.is_null() ? "null" : cell.to_text();
    return texts;
}

books::books(bool texts) {
    describe(connection_, "store");
    if (!connection_.connect())
        fail_row(connection_.sqlerrtext());

    // The query is put together by GROUP_CONCAT, whose default limit would cut it short.
    cells(connection_, "SET SESSION group_concat_max_len = 1000000");
    // A table gives one line for its count, such as "kt_member 12", and one for each column. Texts
    // can't be summed, so their CRC32 is, which lets an edit show.
    sums_ =
        cells(connection_,
              "SELECT CONCAT('SELECT CONCAT_WS(\\'\\n\\', CONCAT(\\'', table_name, ' \\', COUNT(*))', "
              "GROUP_CONCAT(', CONCAT(\\'', table_name, '.', column_name, ' \\', COALESCE(SUM(', "
              "IF(data_type = 'varchar', CONCAT('CRC32(', column_name, ')'), column_name), "
              "'), 0))' SEPARATOR ''), ') FROM ', table_schema, '.', table_name) "
              "FROM information_schema.columns WHERE table_schema IN ('store', 'store2') "
              "AND (data_type IN ('int', 'decimal', 'double')" +
                  QString{
                      texts ? " OR (data_type = 'varchar' AND column_name NOT REGEXP 'time|login|consume|order_number')"
                            : ""} +
                  ") "
                  "AND column_name NOT IN ('id', 'order_id', 'coupon_id') GROUP BY table_schema, table_name")
            .join(" UNION ALL ");
    figures_ = add_up();
}

void books::run(const QString& sql, std::initializer_list<host::value> arguments) {
    if (!connection_.execute(sql, arguments) || !connection_.commit())
        fail_row(connection_.sqlerrtext());
}

QString books::read(const QString& sql, std::initializer_list<host::value> arguments) {
    return cells(connection_, sql, arguments).join(' ');
}

QString books::rows(const QString& table, const QString& column, const QString& key) {
    // Times and order numbers differ from run to run, so fixed words replace them: CZ with 16
    // digits becomes "number".
    static const QRegularExpression moment{"\\b1\\d{9}\\b"}, number{"\\b(SP|CZ|CK|DH)\\d{16}\\b"};
    return read("SELECT * FROM " + table + " WHERE " + column + " = ? ORDER BY id", {key})
        .replace(moment, "now")
        .replace(number, "number")
        .replace(QRegularExpression{"\\b" + key + "\\b"}, "key");
}

QMap<QString, host::decimal> books::add_up() {
    QMap<QString, host::decimal> figures;
    for (const QString& line : cells(connection_, sums_).join('\n').split('\n'))
        figures[line.section(' ', 0, 0)] = host::number(line.section(' ', 1));
    return figures;
}

QStringList books::changes() {
    // The new figures become the base of the next call. One more member gives "kt_member +1"; a
    // loss brings its own minus sign.
    const auto before = std::exchange(figures_, add_up());
    QStringList changes;
    for (auto now = figures_.cbegin(); now != figures_.cend(); ++now)
        if (const auto change = now.value() - before[now.key()]; !(change == 0))
            changes += now.key() + (change > 0 ? " +" : " ") + change.to_text();
    return changes;
}
