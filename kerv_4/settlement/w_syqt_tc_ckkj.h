#pragma once

#include "kerv_4/settlement/w_syqt_tc.h"

/// The commissions on the use of count cards.
class w_syqt_tc_ckkj : public w_syqt_tc {
public:
    w_syqt_tc_ckkj(kdr_u_dw& commissions, const host::data_store& uses, long row);

private:
    /// A fixed amount is earned with every use.
    std::optional<commission> earned(const commission_rule& rule, const line& line) const override;
    void describe(kdr_u_dw& commissions, long row, const line& line) const override;
};
