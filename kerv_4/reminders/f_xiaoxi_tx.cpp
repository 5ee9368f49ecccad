#include "kerv_4/reminders/f_xiaoxi_tx.h"

#include "kerv/globals.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/reminders/reminder.h"

void f_xiaoxi_tx() {
    // All counts in one statement: the server may be far away.
    const auto counted = reminders();
    QStringList counts;
    std::vector<host::value> values;
    for (const auto& reminder : counted) {
        const auto count = count_of(reminder);
        counts += "(" + count.sql + ")";
        values.insert(values.end(), count.arguments.begin(), count.arguments.end());
    }
    const auto show = [&](const host::row_block& found) {
        for (std::size_t i = 0; i < counted.size(); ++i)
            host::the<w_navi>()->show_reminder(counted[i].tile, found.item(static_cast<int>(i), 0).to_decimal());
    };
    sqlca.read("SELECT " + counts.join(", "), values, show);
}
