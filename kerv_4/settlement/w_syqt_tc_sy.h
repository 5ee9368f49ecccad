#pragma once

#include "kerv_4/settlement/w_syqt_tc.h"

/// The commissions of the sale on the cashier's desk.
class w_syqt_tc_sy : public w_syqt_tc {
public:
    w_syqt_tc_sy();

private:
    std::vector<line> lines() const override;
    void describe(kdr_u_dw& commissions, long row, const line& line) const override;
};
