/*
 * Shows one command button class in several looks, which come from the designs passed to it and
 * not from code. The first design gives place and text, the second the picture and the drawing,
 * and an optional third the tooltip. Fields left out keep their defaults, and those named have to
 * follow the order in which the struct declares them.
 */
#include "kerv_3/shell_controls/uo_commandbutton.h"
#include "tests/gallery/gallery.h"

namespace {

struct command_button : gallery::page {
    using page::page;
    // The only button here with a tooltip design; the others leave out that last argument.
    uo_commandbutton cb_save{
        *this,
        {.x = 90, .y = 80, .width = 320, .height = 108, .text = "保存", .tag = "提示", .taborder = 10},
        pale_button("pic\\Save.ico"),
        {.tooltiptype = tip_design::balloon, .tooltiptitle = true}};
    uo_commandbutton cb_print{*this,
                              {.x = 450, .y = 80, .width = 320, .height = 108, .text = "打印", .enabled = false},
                              pale_button("pic\\Print.ico")};
    // Turns the icon off and the focus mark on, to show the button with its caption alone.
    uo_commandbutton cb_plain{*this,
                              {.x = 90, .y = 240, .text = "无图", .taborder = 20},
                              {.captionalign = 1, .iconok = false, .showfocus = true}};
    uo_commandbutton cb_above{*this,
                              {.x = 450, .y = 240, .width = 320, .height = 200, .text = "图在上", .taborder = 30},
                              {.chimb = true,
                               .captionalign = 1,
                               .normalpicname = "pic\\Find.ico",
                               .movepicname = "pic\\Yes.ico",
                               .pic_align = 1,
                               .borderok = false}};
    // The caption holds the two characters ~n, PowerScript's mark for a line break, and no C++
    // newline, so turning it into two lines is left to the control; multiline is set for it.
    uo_commandbutton cb_lines{*this,
                              {.x = 810, .y = 240, .width = 420, .height = 200, .text = "两行~n文字", .taborder = 40},
                              {.captionalign = 0,
                               .multiline = true,
                               .normalpicname = "pic\\Save.ico",
                               .iconsizewidth = 32,
                               .iconsizeheight = 32,
                               .pic_align = 2,
                               .fontcolor = host::rgb(10, 36, 106),
                               .fontshadow = true,
                               .shadowcolor = host::rgb(170, 170, 170),
                               .shadowsize = 1}};
};
const gallery::entry<command_button> e1{"uo_commandbutton", "A command button with a picture, in three looks"};

}  // namespace
