/*
 * Tells amounts from bar codes and phone numbers by their size: from least_bar_code up, amount_in
 * counts the entry as 0, while holds_amount refuses it with a message.
 */
#include "kerv_4/pages/amount_line.h"

#include "host/value/text.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/holds_number.h"

host::decimal amount_in(const host::edit& box) {
    const auto typed = host::number(box.text());
    return abs(typed) < least_bar_code ? typed : 0;
}

bool holds_amount(host::edit& box) {
    if (!holds_number(box))
        return false;
    if (host::number(box.text()) < least_bar_code)
        return true;
    refuse("条码和手机号不是金额，请重新输入 ...", box);
    return false;
}
