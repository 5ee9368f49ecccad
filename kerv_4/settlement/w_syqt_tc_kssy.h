#pragma once

#include "kerv_4/settlement/w_syqt_tc_sy.h"

/// The commission on an amount that is sold without goods.
class w_syqt_tc_kssy : public w_syqt_tc_sy {
public:
    w_syqt_tc_kssy(kdr_u_dw& commissions, const host::decimal& money);
};
