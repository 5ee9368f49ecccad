/*
 * Turns keys and clicks on an inner button into looks and clicks of the shared `pressing`, and
 * redraws the outer object when the focus comes or goes.
 */
#include "zu_base/common/key_button.h"

key_button::key_button(host::user_object& in, pressing& pressed)
    : command_button{in, {.x = 128, .y = 36, .width = 5, .height = 4, .taborder = 10}}, pressed_{pressed} {
    set_face([](host::canvas&) {});
    in.getfocus.extend([this] { set_focus(); });
    getfocus.extend([&in] { in.redraw(); });
    losefocus.extend([this, &in] {
        if (std::exchange(space_, false))
            pressed_.hold(false);
        in.redraw();
    });
    ue_keydown.extend([this](int key, unsigned long) {
        if (key == ' ' && !std::exchange(space_, true))
            pressed_.hold(true);
    });
    // Leaves space_ set, because `clicked` reads and clears it to know that no flash is needed.
    ue_keyup.extend([this](int key, unsigned long) {
        if (key == ' ')
            pressed_.hold(false);
    });
    clicked.extend([this] {
        if (!std::exchange(space_, false))
            pressed_.flash();
        pressed_.click();
    });
}
