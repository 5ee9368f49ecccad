/*
 * Fills the titles of the four receipt kinds with one query for the company and store. A row is
 * matched by its `title_type` and written through the `titles` of that kind's document, where
 * `receipt` finds it when it prints.
 */
#include "kerv_4/settlement/f_print_title.h"

#include "kerv/globals.h"
#include "kerv_4/settlement/document_kind.h"
#include "zu_base/dbconn/f_condb.h"

void f_print_title() {
    const std::pair<const char*, const receipt_titles&> kinds[] = {{"product", sale_document.titles},
                                                                   {"recharge", recharge_document.titles},
                                                                   {"convert", exchange_document.titles},
                                                                   {"consume", card_document.titles}};
    const auto take = [&](const host::row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) {
            const auto text = [&](int column) { return rows.item(column, row).to_text(); };
            // A row of another type matches nothing and is dropped; if two rows have the same
            // type, the later one wins.
            for (const auto& [type, titles] : kinds)
                if (text(0) == type) {
                    titles.header1 = text(1);
                    titles.header2 = text(2);
                    titles.footer1 = text(3);
                    titles.footer2 = text(4);
                }
        }
    };
    // Bound to the two question marks in this order: company, then store.
    const std::vector<host::value> shop{li_company_id, li_store_id};
    f_read_surely(
        "小票抬头",
        [&] {
            return sqlca.read(
                "SELECT title_type, header1, header2, footer1, footer2 FROM store.kt_printer_title "
                "WHERE company_id = ? AND store_id = ?",
                shop, take);
        },
        "继续工作，今天的小票没有抬头");
}
