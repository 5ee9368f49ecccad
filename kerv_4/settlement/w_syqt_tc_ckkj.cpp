/*
 * Credits an employee for the use of count cards, with product, name and paid status added to each
 * row. The row passed in counts from 1, hence uses[row - 1].
 */
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"

#include "kerv_4/business/codes.h"

w_syqt_tc_ckkj::w_syqt_tc_ckkj(kdr_u_dw& commissions, const std::vector<commission_line>& uses, long row)
    : w_syqt_tc{"提成选择(次卡扣减)", commissions, uses, uses[row - 1]} {}

void w_syqt_tc_ckkj::describe(kdr_u_dw& commissions, long row, const commission_line& line) const {
    commissions.set_items(
        row, {{u"product_id", line.product}, {u"consume_name", line.name}, {u"percent_status", order_status::paid}});
}
