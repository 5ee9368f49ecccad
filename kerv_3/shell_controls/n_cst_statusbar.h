#pragma once

#include "host/window/status_bar.h"

/// The status bar of the frame.
class n_cst_statusbar : public host::status_bar {
public:
    n_cst_statusbar(host::container& parent, const host::design& placed)
        : status_bar{parent,
                     host::design{.width = 2501, .height = 100, .backcolor = host::rgb(166, 202, 240)}.with(placed)} {}

    /// Right edges in pixels, -1 = to the end.
    bool of_setparts(const std::vector<int>& alparts) { return set_parts(alparts); }
    /// Parts count from 0.
    bool of_settext(int aipart, const QString& astext) { return set_part_text(aipart, astext); }
};
