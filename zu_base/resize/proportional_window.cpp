/*
 * Writes the controls' shares of the workspace into their tags on opening and places the controls
 * by them at each resize. Both steps get the same list of types to leave alone, so no control is
 * moved without having been recorded.
 */
#include "zu_base/resize/proportional_window.h"

#include "zu_base/common/centring.h"

proportional_window::proportional_window(const host::window_design& values, control_types left_alone)
    : window{
          host::window_design{.x = 1056, .y = 484, .title = "Untitled", .backcolor = host::button_face}.with(values)} {
    open.extend([this] {
        f_center();
        ue_position();
    });
    ue_position.extend([this, left_alone] { record_ratios(*this, workspace_width(), workspace_height(), left_alone); });
    resize.extend([this, left_alone](unsigned long, int newwidth, int newheight) {
        const host::painting_off while_moving{widget()};
        // Binding the virtual of_getbl lets a derived window split the tags its own way.
        apply_ratios(*this, newwidth, newheight, left_alone, std::bind_front(&proportional_window::of_getbl, this));
    });
}

int proportional_window::f_center() {
    return center_on_screen(*this);
}
