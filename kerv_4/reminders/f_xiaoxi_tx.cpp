/*
 * Joins the counting SELECTs of the reminders into one row, a column for each, and maps the counts
 * to the reminders' names.
 */
#include "kerv_4/reminders/f_xiaoxi_tx.h"

#include "kerv/globals.h"
#include "kerv_4/reminders/reminder.h"

std::map<QString, host::decimal> f_xiaoxi_tx() {
    // All counts in one statement: the server may be far away.
    const auto counted = reminders();
    QStringList counts;
    std::vector<host::value> values;
    for (const auto& reminder : counted) {
        // The arguments are appended in the order of the subqueries, since the placeholders are
        // matched by position.
        const auto count = count_of(reminder);
        counts += "(" + count.sql + ")";
        values.insert(values.end(), count.arguments.begin(), count.arguments.end());
    }
    std::map<QString, host::decimal> found;
    sqlca.read("SELECT " + counts.join(", "), values, [&](const host::row_block& row) {
        for (std::size_t i = 0; i < counted.size(); ++i)
            found[counted[i].name] = row.item(static_cast<int>(i), 0).to_decimal();
    });
    return found;
}
