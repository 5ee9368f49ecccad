/*
 * Adds keyboard, focus and Esc handling to the picture button. Mouse looks become the resting,
 * hovered or pushed state, which ground() reads together with the focus to choose the colour. A
 * click and an accepted key both post `clicked`, while the unseen escape_ button turns Esc into
 * ue_cancel.
 */
#include "zu_base/picture_buttons/zub_picture_command_button.h"

#include "host/window/application.h"

zub_picture_command_button::zub_picture_command_button(host::container& parent, const host::design& placed,
                                                       const zub_picture_design& look)
    : zub_picture_button{parent, host::design{.width = 320, .height = 104, .taborder = 10}.with(placed), look, 32} {
    mouse.look.extend([this](int look) {
        if (buttonenabled && look == pressing::lowered)
            set_focus();
        turn_to(look == pressing::flat ? resting : look == pressing::lowered ? pushed : hovered);
    });
    mouse.click.extend([this] {
        if (buttonenabled)
            clicked.post(0, 0);
    });
    escape_.clicked.extend([this] { ue_cancel.post(); });
    // `cancel` is read in this event and not while the members are built, because an owner may set
    // it afterwards, as w_cm_print_setup does with uo_2.
    constructor.extend([this] {
        of_setenabled(enabled());
        escape_.set_cancel(cancel);
    });
    getfocus.extend([this] { redraw(); });
    losefocus.extend([this] { turn_to(resting); });
    ue_keydown.extend([this](int key, unsigned long) { return press_key(key); });
}

void zub_picture_command_button::of_setenabled(bool ab_enabled) {
    zub_picture_button::of_setenabled(ab_enabled);
    widget()->setFocusPolicy(ab_enabled ? Qt::ClickFocus : Qt::NoFocus);
    escape_.set_enabled(ab_enabled);
}

// Space works on any enabled button, Enter only on one marked is_default.
bool zub_picture_command_button::press_key(int key) {
    if (!buttonenabled || (key != ' ' && !(key == host::key_enter && is_default)))
        return false;
    clicked.post(0, 0);
    return true;
}

host::colour zub_picture_command_button::ground() const {
    return buttonenabled && (shown() != resting || has_focus()) ? host::rgb(191, 204, 164) : backcolor();
}
