#pragma once

#include "zu_base/picture_buttons/zub_picture_button.h"

/// A button with a picture, coloured under the mouse and while it has the focus.
///
///     zub_picture_command_button uo_print{
///         *this, {.x = 90, .y = 80, .taborder = 10},
///         {.buttontext = "", .normalpicturename = "print!", .buttonwidth = 24, .buttonheight = 23}};
class zub_picture_command_button : public zub_picture_button {
public:
    zub_picture_command_button(host::container& parent, const host::design& placed,
                               const zub_picture_design& look = {});

    void of_setenabled(bool ab_enabled) override;

    host::event<> ue_cancel{*this, "ue_cancel"};

protected:
    host::colour ground() const override;
    host::colour ink() const override { return has_focus() ? host::rgb(0, 0, 255) : buttontextcolor; }

private:
    bool press_key(int key);

    host::command_button escape_{*this, {}};  ///< unseen: Esc finds it from anywhere in the window
};
