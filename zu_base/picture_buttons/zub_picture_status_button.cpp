/*
 * Adds a lasting checked state to the picture button. A click on an enabled button flips the
 * state, redraws and then posts clicked, so a handler already finds the new value and may overrule
 * it with of_setstatus.
 */
#include "zu_base/picture_buttons/zub_picture_status_button.h"

zub_picture_status_button::zub_picture_status_button(host::container& parent, const host::design& placed,
                                                     const zub_picture_design& look)
    : zub_picture_button{parent, host::design{.width = 293, .height = 96}.with(placed), look, 27} {
    mouse.look.extend([this](int look) {
        // The button doesn't rise when the pointer comes, only when the mouse button is released.
        if (look != pressing::raised || shown() != resting)
            turn_to(look == pressing::flat ? resting : look == pressing::lowered ? pushed : hovered);
    });
    mouse.click.extend([this] {
        if (!buttonenabled)
            return;
        of_setstatus(!checked);
        clicked.post(0, 0);
    });
}

void zub_picture_status_button::of_setstatus(bool ab_action) {
    checked = ab_action;
    redraw();
}

// The down picture needs both checked and hovered; without one, the normal picture stands in.
QString zub_picture_status_button::picture() const {
    if (!checked || shown() != hovered)
        return zub_picture_button::picture();
    return picturedownname.isEmpty() ? normalpicturename : picturedownname;
}
