#pragma once

#include "host/window/application.h"
#include "host/window/tool_tip.h"

/// How a control wants its tip. The text is the control's tag.
struct tip_design {
    enum kind { no_tip, box, balloon };

    kind tooltiptype = no_tip;
    bool tooltiptitle = false;                   ///< with a title line
    host::icon title = host::icon::information;  ///< its symbol and text
    int tooltipmaxwidth = 500;
    host::colour tooltipbkcolor = host::rgb(255, 255, 231);
    host::colour tooltiptextcolor = 0;
};

/// The tips of one control.
class n_tooltip : public host::tool_tip {
public:
    /// Shows the control's tag when the mouse rests on it. The number of the tip; -1 when there is none.
    int of_controlregister(host::control& controlobject, const tip_design& design);
};
