#pragma once

#include "kerv_4/settlement/w_syqt_tc.h"

/// The commission on a recharge: one rule for all employees of the company.
class w_syqt_tc_cz : public w_syqt_tc {
public:
    w_syqt_tc_cz(kdr_u_dw& commissions, const host::decimal& money);

private:
    bool read_rules() override;
    const commission_rule* wf_find_tc(const commission_line& line, const host::decimal& role) const override;
    void describe(kdr_u_dw& commissions, long row, const commission_line& line) const override;
};
