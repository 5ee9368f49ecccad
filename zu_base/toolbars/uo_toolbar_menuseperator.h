#pragma once

#include "zu_base/toolbars/tool_look.h"

/// A groove along the edge of a tool bar.
class uo_toolbar_menuseperator : public tool_look::groove {
public:
    uo_toolbar_menuseperator(host::container& parent, const host::design& placed)
        : groove{parent, host::design{.width = 8201, .height = 12}.with(placed), Qt::Horizontal} {}
};
