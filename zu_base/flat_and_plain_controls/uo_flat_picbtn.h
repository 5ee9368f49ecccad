#pragma once

#include "zu_base/common/picture_over_caption.h"

/// A picture over a caption, without an edge until the mouse comes. A click raises ue_flatbtn_clicked of
/// the window or object that holds the button, with `prop` as the text parameter.
class uo_flat_picbtn : public picture_over_caption {
public:
    uo_flat_picbtn(host::container& parent, const host::design& placed);

    QString prop = "";
};
