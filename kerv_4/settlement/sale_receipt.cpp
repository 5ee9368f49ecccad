/*
 * Chooses the member or the walk-in layout by whether `member_id` is above 0, then prints at once.
 */
#include "kerv_4/settlement/sale_receipt.h"

#include "kerv/globals.h"
#include "kerv_4/settlement/receipt.h"

void print_sale_receipt(const host::decimal& order_id, const host::decimal& member_id) {
    receipt sale{member_id > 0 ? "dw_print_sk" : "dw_print_sk_04", sale_titles, ls_job_number, order_id};
    sale.print();
}
