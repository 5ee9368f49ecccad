#pragma once

#include "zu_base/split_bars/split_bar.h"

/// A bar between controls.
class uo_zub_splitbar : public split_bar {
public:
    uo_zub_splitbar(host::container& parent, const host::design& placed) : split_bar{parent, placed} {}

    /// Forgets the panes, which stay where they are.
    int of_reset() {
        for (const int side : {0, 1}) panes(side).clear();
        return 1;
    }
};
