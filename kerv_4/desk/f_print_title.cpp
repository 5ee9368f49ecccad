/*
 * Loads the shop's own header and footer texts into the shared title objects, so that receipts
 * printed afterwards use them. A kind without a row in the database keeps the titles it had, and
 * so do all kinds when the read fails.
 */
#include "kerv_4/desk/f_print_title.h"

#include "kerv/globals.h"
#include "kerv_4/settlement/receipt.h"

void f_print_title() {
    const auto rows = sqlca.select(
        "SELECT title_type, header1, header2, footer1, footer2 FROM store.kt_printer_title "
        "WHERE company_id = ? AND store_id = ?",
        {li_company_id, li_store_id});
    if (!rows)
        return;
    // Pairs the type stored in the table with the titles that it fills; a row of another type
    // changes nothing.
    const std::pair<const char*, const receipt_titles&> kinds[] = {{"product", sale_titles},
                                                                   {"recharge", recharge_titles},
                                                                   {"convert", exchange_titles},
                                                                   {"consume", card_titles}};
    for (const auto& row : *rows)
        for (const auto& [type, titles] : kinds)
            if (row[0].to_text() == type) {
                titles.header1 = row[1].to_text();
                titles.header2 = row[2].to_text();
                titles.footer1 = row[3].to_text();
                titles.footer2 = row[4].to_text();
            }
}
