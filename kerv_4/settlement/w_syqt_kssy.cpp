/*
 * Hands the customer and the amount due of a quick sale to the payment dialog and keeps the sale
 * in sale_, from which store() takes what is stored and print() the customer id for the receipt.
 */
#include "kerv_4/settlement/w_syqt_kssy.h"

#include "kerv_4/settlement/sale_receipt.h"

w_syqt_kssy::w_syqt_kssy(const quick_sale& sale, std::function<void()> stored)
    : payment_dialog{{.title = "收银结账", .print_key = "kssk_print", .height = 1728, .follows_setmask = true},
                     sale.customer,
                     sale.due,
                     std::move(stored)},
      sale_{sale} {
    cbx_print.set_y(1508);
}

std::optional<host::decimal> w_syqt_kssy::store(const payment& payment) {
    return store_quick_sale(sale_, payment);
}

void w_syqt_kssy::print(const host::decimal& id) {
    print_sale_receipt(id, sale_.customer.id);
}
