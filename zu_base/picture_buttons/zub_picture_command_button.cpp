#include "zu_base/picture_buttons/zub_picture_command_button.h"

#include "host/window/application.h"

zub_picture_command_button::zub_picture_command_button(host::container& parent, const host::design& placed,
                                                       const zub_picture_design& look)
    : zub_picture_button{parent, host::design{.width = 320, .height = 104, .taborder = 10}.with(placed), look, 32} {
    widget()->setFocusPolicy(Qt::ClickFocus);
    mouse.look.extend([this](int look) {
        if (!buttonenabled)
            return;
        if (look == pressing::lowered)
            set_focus();
        turn_to(look == pressing::flat ? resting : look == pressing::lowered ? pushed : hovered);
    });
    mouse.click.extend([this] {
        if (buttonenabled)
            clicked.post(0, 0);
    });
    constructor.extend([this] { of_setenabled(enabled()); });
    getfocus.extend([this] { redraw(); });
    losefocus.extend([this] { turn_to(resting); });
    ue_keydown.extend([this](int key, unsigned long) { return press_key(key); });
}

/// The keys work on a button that `of_setenabled` has disabled, too.
bool zub_picture_command_button::press_key(int key) {
    constexpr int escape = 27;
    if (key == escape && cancel) {
        ue_cancel.post();
        return true;
    }
    if (key != ' ' && !(key == host::key_enter && is_default))
        return false;
    clicked.post(0, 0);
    return true;
}

host::colour zub_picture_command_button::ground() const {
    return shown != resting || has_focus() ? host::rgb(191, 204, 164) : backcolor();
}
