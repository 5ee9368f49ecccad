/*
 * Hands check_tree a default text size of 8, a picture name and four bitmap names, and adds no
 * behaviour.
 */
#pragma once

#include "zu_base/common/check_tree.h"

namespace zu_base {

class u_tv : public check_tree {
public:
    u_tv(host::container& parent, const host::design& placed)
        : check_tree{parent,
                     host::design{.textsize = 8}.with(placed),
                     "DatabaseProfile!",
                     {"state0.bmp", "state1.bmp", "radio0.bmp", "radio1.bmp"}} {}
};

}  // namespace zu_base
