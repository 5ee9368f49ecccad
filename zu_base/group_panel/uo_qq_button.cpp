#include "zu_base/group_panel/uo_qq_button.h"

#include "host/window/capture.h"
#include "zu_base/common/parent_colour.h"

uo_qq_button::uo_qq_button(host::container& parent, const host::design& placed)
    : picture_over_caption{parent,
                           host::design{.width = 379, .height = 292}.with(placed),
                           {},
                           {.picture_y = 36, .caption_y = 196, .caption_height = 56, .edge_x = 5}} {
    constructor.extend([this] {
        of_focuscolor(parent_colour(*this));
        start();
    });
}

void uo_qq_button::rest() {
    if (host::capturing() == this)
        host::release_capture();
    capturelost();
}
