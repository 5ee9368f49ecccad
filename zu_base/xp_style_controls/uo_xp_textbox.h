/*
 * Adds password entry, upper case and start-up settings for selection and read-only display to the
 * framed edit.
 */
#pragma once

#include "zu_base/xp_style_controls/xp_box.h"

/// A box for one line of text.
class uo_xp_textbox : public xp_box<host::single_line_edit> {
public:
    // A disabled box is already read-only through of_enabled, and a displayonly of false would
    // undo that, so it counts only when enabled.
    uo_xp_textbox(host::container& parent, const host::design& placed) : xp_box{parent, placed} {
        constructor.extend([this] {
            of_autoselect(autoselect);
            if (enabled())
                of_readonly(displayonly);
        });
    }

    bool password = false, autoselect = false, displayonly = false;

    void of_uppercase(bool ab_uppercase) { entry.set_uppercase(ab_uppercase); }
    void of_password(bool ab_password) {
        password = ab_password;
        entry.set_password(ab_password);
    }
    void of_paint() override {
        xp_box::of_paint();
        entry.set_password(password);
    }
};
