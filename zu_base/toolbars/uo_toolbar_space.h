#pragma once

#include "zu_base/toolbars/tool_look.h"

/// A groove between two groups of buttons.
class uo_toolbar_space : public tool_look::groove {
public:
    uo_toolbar_space(host::container& parent, const host::design& placed)
        : groove{parent, host::design{.width = 18, .height = 160}.with(placed), Qt::Vertical} {}
};
