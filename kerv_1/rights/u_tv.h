#pragma once

#include "zu_base/common/check_tree.h"

namespace kerv_1 {

/// The tree of rights.
class u_tv : public check_tree {
public:
    u_tv(host::container& parent, const host::design& placed)
        : check_tree{parent, placed, "Menu5!", {"pic\\Cancel.ico", "pic\\ok.ico"}} {}
};

}  // namespace kerv_1
