/*
 * Passes the customer and the amount due to the payment dialog and keeps the sale in sale_, which
 * store() and print() use later.
 */
#include "kerv_4/settlement/w_syqt_syjz.h"

#include "kerv_4/settlement/sale_receipt.h"

w_syqt_syjz::w_syqt_syjz(const sale& sale, std::function<void()> stored)
    : payment_dialog{{.title = "收银结账", .print_key = "sk_print"}, sale.customer, sale.due, std::move(stored)},
      sale_{sale} {}

std::optional<host::decimal> w_syqt_syjz::store(const payment& payment) {
    return store_sale(sale_, payment);
}

void w_syqt_syjz::print(const host::decimal& id) {
    print_sale_receipt(id, sale_.customer.id);
}
