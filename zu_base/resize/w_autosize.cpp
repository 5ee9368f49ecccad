/*
 * Keeps the frame of a resizable dialog closed: the base class scales the four lines one by one,
 * then ue_setline derives the right and bottom ones from the other two, so rounding cannot part
 * the corners.
 */
#include "zu_base/resize/w_autosize.h"

using host::control_type;

static constexpr control_types left_alone = {control_type::rectangle, control_type::round_rectangle,
                                             control_type::progress_bar};

w_autosize::w_autosize(const host::window_design& values)
    : proportional_window{host::window_design{.width = 2638, .height = 1536}.with(values), left_alone} {
    resize.extend([this] { ue_setline(); });
    ue_setline.extend([this] {
        ln_2.set_ends(ln_3.endx(), ln_1.beginy(), ln_3.endx(), ln_1.endy());
        ln_4.set_ends(ln_3.beginx(), ln_1.endy(), ln_3.endx(), ln_1.endy());
    });
}
