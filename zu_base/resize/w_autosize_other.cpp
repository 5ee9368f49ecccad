#include "zu_base/resize/w_autosize_other.h"

#include "zu_base/common/centring.h"
#include "zu_base/resize/ratio_text.h"

using host::control_type;

static constexpr control_types left_alone = {control_type::rectangle, control_type::round_rectangle,
                                             control_type::static_hyperlink, control_type::progress_bar};

w_autosize_other::w_autosize_other(const host::window_design& values)
    : window{host::window_design{.x = 1056,
                                 .y = 484,
                                 .width = 2414,
                                 .height = 1372,
                                 .title = "Untitled",
                                 .titlebar = true,
                                 .controlmenu = true,
                                 .minbox = true,
                                 .maxbox = true,
                                 .resizable = false,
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
    });
    kdr_save.extend([] { return success; });
}

int w_autosize_other::f_center() {
    return center_on_screen(*this);
}
