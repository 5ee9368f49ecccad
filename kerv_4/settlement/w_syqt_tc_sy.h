#pragma once

#include "kerv_4/settlement/w_syqt_tc.h"

/// The commissions on a sale of goods and services.
class w_syqt_tc_sy : public w_syqt_tc {
public:
    w_syqt_tc_sy(kdr_u_dw& commissions, const std::vector<commission_line>& cart, long row);

protected:
    using w_syqt_tc::w_syqt_tc;

private:
    void describe(kdr_u_dw& commissions, long row, const commission_line& line) const override;
};
