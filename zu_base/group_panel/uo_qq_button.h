#pragma once

#include "zu_base/common/picture_over_caption.h"

/// An entry of a group panel: a picture over its caption.
class uo_qq_button : public picture_over_caption {
public:
    uo_qq_button(host::container& parent, const host::design& placed);

    QString btnid = "";
    /// A blue line inside the edge, until the mouse has pressed or left the button.
    void of_showln2(bool ab_show);
    /// Ends a press, and what the mouse has raised.
    void rest() { mouse_.rest(); }

private:
    bool ln2_shown_ = false;
};
