#pragma once

#include "zu_base/toolbars/tool_look.h"

/// A groove along the edge of a tool bar.
class u_menuseperator : public tool_look::groove {
public:
    u_menuseperator(host::container& parent, const host::design& placed)
        : groove{parent, host::design{.width = 8201, .height = 8}.with(placed), Qt::Horizontal} {}
};
