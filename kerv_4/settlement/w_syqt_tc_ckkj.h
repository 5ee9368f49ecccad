#pragma once

#include "kerv_4/settlement/w_syqt_tc.h"

/// The commissions on the use of count cards.
class w_syqt_tc_ckkj : public w_syqt_tc {
public:
    w_syqt_tc_ckkj(kdr_u_dw& commissions, const std::vector<commission_line>& uses, long row);

private:
    void describe(kdr_u_dw& commissions, long row, const commission_line& line) const override;
};
