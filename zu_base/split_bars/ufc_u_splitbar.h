#pragma once

#include "host/window/frame.h"
#include "zu_base/split_bars/split_bar.h"

/// A bar on a frame, between controls and the area in which its sheets lie.
///
///     ufc_bar.of_register(tv_menu, split_bar::left);
///     ufc_bar.of_register(mdi_1(), split_bar::right);
class ufc_u_splitbar : public split_bar {
public:
    ufc_u_splitbar(host::container& parent, const host::design& placed) : split_bar{parent, placed} {}
};
