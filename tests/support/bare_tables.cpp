/*
 * Rebuilds tables with narrower columns and keeps their rows. The lists of columns come from
 * information_schema, sorted so that those of one table stand together. Each table is renamed,
 * created again under its old name and filled from the renamed one, which is dropped last, when
 * its rows have been copied.
 */
#include "tests/support/bare_tables.h"

#include <QRegularExpression>

void strip_tables(books& books) {
    const QStringList unnumbered{"kt_config", "kt_printer_title", "kt_product_stock", "kt_member_score_record"};
    const auto columns = books
                             .read(
                                 "SELECT CONCAT(table_schema, '.', table_name), column_name, column_type, extra "
                                 "FROM information_schema.columns WHERE table_schema IN ('store', 'store2') AND "
                                 "table_name LIKE '%t\\_%' "
                                 "ORDER BY table_schema, table_name, ordinal_position")
                             .split(' ');
    // Four cells describe a column: table, name, type and extra. An empty extra still counts as a
    // cell, which keeps the groups in step.
    for (qsizetype i = 0; i < columns.size();) {
        const QString& table = columns[i];
        const QString full = table + "_full";
        QStringList made, names, values;
        for (; i < columns.size() && columns[i] == table; i += 4) {
            const QString &name = columns[i + 1], &type = columns[i + 2];
            static const QRegularExpression text{"^varchar\\((\\d+)\\)$"};
            const auto width = text.match(type).captured(1).toInt();
            const bool key = !columns[i + 3].isEmpty();
            if (key && unnumbered.contains(table.section('.', 1)))
                continue;
            // varchar(50) becomes varchar(25); for other types nothing was captured, so the width
            // is 0.
            made += name + (width > 0 ? QString{" varchar(%1)"}.arg(width / 2)
                            : key     ? " int AUTO_INCREMENT PRIMARY KEY"
                                      : ' ' + type);
            names += name;
            const bool refers = name.endsWith("_id") && name != "member_id";
            values += width > 0 || key || refers ? name : "NULLIF(" + name + ", 0)";
        }
        made += "app_state int NOT NULL";
        books.run("RENAME TABLE " + table + " TO " + full);
        books.run("CREATE TABLE " + table + " (" + made.join(", ") + ") CHARACTER SET gbk");
        // IGNORE lets the server cut texts that are now too long, and put 0 into app_state, which
        // is given no value.
        books.run("INSERT IGNORE INTO " + table + " (" + names.join(", ") + ") SELECT " + values.join(", ") + " FROM " +
                  full);
        books.run("DROP TABLE " + full);
    }
}
