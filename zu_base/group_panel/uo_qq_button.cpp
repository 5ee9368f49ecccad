#include "zu_base/group_panel/uo_qq_button.h"

#include "zu_base/common/parent_colour.h"
#include "zu_base/common/unit_line.h"

uo_qq_button::uo_qq_button(host::container& parent, const host::design& placed)
    : picture_over_caption{parent,
                           host::design{.width = 379, .height = 292}.with(placed),
                           {},
                           {.picture_y = 36, .caption_y = 196, .caption_height = 56, .edge_x = 5}} {
    set_face([this](host::canvas& on) {
        draw(on);
        if (ln2_shown_)
            on.frame(pixels_of({5, 4, width() - 14, height() - 12}), host::rgb(0, 0, 255));
    });
    mouse_.look.extend([this](int look) { ln2_shown_ &= look == pressing::raised; });
    constructor.extend([this] {
        of_focuscolor(parent_colour(*this));
        start();
    });
}

void uo_qq_button::of_showln2(bool ab_show) {
    ln2_shown_ = ab_show;
    redraw();
}
