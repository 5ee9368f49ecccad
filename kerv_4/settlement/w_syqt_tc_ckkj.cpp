#include "kerv_4/settlement/w_syqt_tc_ckkj.h"

#include "kerv_4/business/codes.h"

static w_syqt_tc::line use_line(const host::data_store& uses, long row) {
    return {uses.item_number(row, u"product_id"), uses.item_text(row, u"card_name"),
            uses.item_number(row, u"order_money"), product_type::card_use, uses.item_number(row, u"count")};
}

w_syqt_tc_ckkj::w_syqt_tc_ckkj(kdr_u_dw& commissions, const host::data_store& uses, long row)
    : w_syqt_tc{"提成选择(次卡扣减)", commissions, uses, row, use_line} {}

std::optional<commission> w_syqt_tc_ckkj::earned(const commission_rule& rule, const line& line) const {
    auto found = w_syqt_tc::earned(rule, line);
    if (found && rule.type == 2)
        found->money *= line.number;
    return found;
}

void w_syqt_tc_ckkj::describe(kdr_u_dw& commissions, long row, const line& line) const {
    commissions.set_items(row, {{u"product_id", line.product},
                                {u"consume_name", line.name},
                                {u"consume_number", line.number},
                                {u"consume_money", line.money},
                                {u"percent_status", order_status::paid}});
}
