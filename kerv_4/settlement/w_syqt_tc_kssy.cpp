/*
 * Credits a quick sale by making up one line of goods, number 1, for the amount, without document
 * lines.
 */
#include "kerv_4/settlement/w_syqt_tc_kssy.h"

#include "kerv_4/business/codes.h"
#include "kerv_4/business/quick_sale.h"

w_syqt_tc_kssy::w_syqt_tc_kssy(kdr_u_dw& commissions, const host::decimal& money)
    : w_syqt_tc_sy{"提成选择(快速收银)",
                   commissions,
                   {},
                   {.name = quick_sale::name, .money = money, .type = product_type::goods, .number = 1}} {}
