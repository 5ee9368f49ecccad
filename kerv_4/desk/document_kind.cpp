/*
 * Finds the kind of a document by comparing the start of its number with the letters in a fixed
 * table, and returns a pointer into that table, which lives as long as the program.
 */
#include "kerv_4/desk/document_kind.h"

#include <algorithm>

static const document_kind kinds[] = {
    {"SP", "收银单据", "dw_djgl_br2", "dw_print_sk", sale_titles},
    {"CZ", "充值单据", "dw_djgl_br_cz", "dw_print_cz", recharge_titles},
    {"CK", "次卡单据", "dw_djgl_br3", "dw_print_ck", card_titles},
    {"DH", "积分兑换", "dw_djgl_br2", "dw_print_jf", exchange_titles},
};

const document_kind* document_kind::of(const QString& order_number) {
    const auto* found = std::ranges::find_if(
        kinds, [&](const document_kind& kind) { return order_number.startsWith(QLatin1String{kind.letters}); });
    return found == std::end(kinds) ? nullptr : found;
}
