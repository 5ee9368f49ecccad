#pragma once

#include "host/window/controls.h"
#include "kerv_3/shell_controls/n_tooltip.h"
#include "zu_base/common/pressing.h"

/// The settings of a command button that draws itself. Colours come in threes: at rest, under the mouse, pressed.
struct drawn_button_design {
    bool chimb = false;      ///< with a raised or sunken edge
    int captionalign = 2;    ///< 0 left, 1 in the middle, 2 right
    bool multiline = false;  ///< the caption breaks where it holds "~n"

    bool iconok = true;
    QString normalpicname = "", movepicname = "";  ///< ".ico"
    QString bkpicname = "";                        ///< ".bmp", over the whole button
    int iconsizewidth = 16, iconsizeheight = 16;   ///< pixels
    int pic_align = 0;  ///< of the picture: 0 left, 1 above, 2 right, 3 below, 4 behind the caption

    bool borderok = true;
    host::colour bordercolor = host::white;
    host::colour bordercolorover = host::rgb(10, 36, 106), bordercolordown = bordercolorover;
    host::colour backcolor = host::rgb(219, 216, 209);
    host::colour backcolorover = host::rgb(182, 189, 210), backcolordown = host::rgb(133, 146, 181);
    host::colour backcoloricon = host::rgb(224, 224, 224);
    host::colour backcoloriconover = host::rgb(182, 189, 210), backcoloricondown = host::rgb(241, 241, 241);
    host::colour fontcolor = 0, fontcolorover = 0, fontcolordown = 0;
    bool fontshadow = false;
    host::colour shadowcolor = 0;
    int shadowsize = 0;  ///< pixels
    bool showfocus = false;
};

/// The look of the buttons in the shop's own windows: pale with a blue edge, orange under the mouse.
drawn_button_design pale_button(const QString& picture);

/// A command button with a picture, in three looks. Its tag is its tip.
///
///     uo_commandbutton cb_save{*this, {.x = 90, .y = 80, .width = 320, .height = 108, .text = "保存"},
///                              {.captionalign = 1, .normalpicname = "pic\\Save.ico"}};
class uo_commandbutton : public host::command_button, public drawn_button_design, public tip_design {
public:
    uo_commandbutton(host::container& parent, const host::design& placed, const drawn_button_design& look = {},
                     const tip_design& tip = {});

    using drawn_button_design::backcolor;
    /// Shows settings that were changed after the window has opened, the tip's too.
    void of_refresh();

    /// Where picture and caption lie on a button of this size, in pixels.
    struct areas {
        QRect picture, caption;
    };
    areas of_setrect(const QRect& button) const;

    n_tooltip tooltip;

private:
    void of_paint(host::canvas& on);
    void of_drawtext(host::canvas& on, const QRect& area, host::colour colour) const;

    int tip_ = 0;
    pressing mouse_{*this, {.needs_press = false, .rests_after_click = true}};
};
