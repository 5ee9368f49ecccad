#include "zu_base/resize/w_autosize.h"

#include "zu_base/common/centring.h"

using host::control_type;

static constexpr control_types left_alone = {control_type::rectangle, control_type::round_rectangle,
                                             control_type::progress_bar};

w_autosize::w_autosize(const host::window_design& values)
    : window{host::window_design{.x = 1056,
                                 .y = 484,
                                 .width = 2638,
                                 .height = 1536,
                                 .title = "Untitled",
                                 .titlebar = true,
                                 .controlmenu = true,
                                 .minbox = true,
                                 .maxbox = true,
                                 .resizable = true,
                                 .backcolor = host::button_face}
                 .with(values)} {
    open.extend([this] {
        f_center();
        ue_position();
    });
    ue_position.extend([this] { record_ratios(*this, workspace_width(), workspace_height(), left_alone); });
    resize.extend([this](unsigned long, int newwidth, int newheight) {
        const host::painting_off while_moving{widget()};
        apply_ratios(*this, newwidth, newheight, left_alone);
        ue_setline();
    });
    ue_setline.extend([this] {
        ln_2.set_ends(ln_3.endx(), ln_1.beginy(), ln_3.endx(), ln_1.endy());
        ln_4.set_ends(ln_3.beginx(), ln_1.endy(), ln_3.endx(), ln_1.endy());
    });
}

int w_autosize::f_center() {
    return center_on_screen(*this);
}
