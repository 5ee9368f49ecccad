#include "tests/gallery/gallery.h"
#include "zu_base/xp_style_controls/uo_xp_editmask.h"
#include "zu_base/xp_style_controls/uo_xp_textbox.h"
#include "zu_base/xp_style_controls/uo_xpbutton.h"

namespace {

struct xpbutton : gallery::page {
    xpbutton(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_1.picture_name = "Update5!";
        uo_3.picture_name = "Update5!";
    }
    uo_xpbutton uo_1{*this, {.x = 90, .y = 320, .tag = "更新(&U)"}};
    uo_xpbutton uo_2{*this, {.x = 90, .y = 480, .tag = "确定"}};
    uo_xpbutton uo_3{*this, {.x = 90, .y = 640, .tag = "停用", .enabled = false}};
    uo_xpbutton uo_4{*this, {.x = 90, .y = 800, .width = 400, .height = 92, .tag = "小按钮"}};
    gallery::trial raised{*this, "确定 of_drawraised", [this] { uo_2.of_drawraised(); }};
    gallery::trial lowered{*this, "确定 of_drawlowered", [this] { uo_2.of_drawlowered(); }};
    gallery::trial normal{*this, "确定 of_drawnormal", [this] { uo_2.of_drawnormal(); }};
    gallery::trial line{*this, "确定 of_showln2", [this] { uo_2.of_showln2(true); }};
    gallery::trial disabled{*this, "确定 of_drawdisabled", [this] { uo_2.of_drawdisabled(); }};
};
const gallery::entry<xpbutton> e1{"uo_xpbutton", "Blue edges with the focus, orange ones under the mouse"};

struct xp_textbox : gallery::page {
    xp_textbox(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_2.autoselect = uo_2.uppercase = true;
        uo_3.displayonly = true;
        uo_5.password = true;
    }
    uo_xp_textbox uo_1{*this, {.x = 90, .y = 80, .tag = "会员姓名"}};
    uo_xp_textbox uo_2{*this, {.x = 90, .y = 220, .tag = "SELECTED"}};
    uo_xp_textbox uo_3{*this, {.x = 90, .y = 360, .tag = "只读"}};
    uo_xp_textbox uo_4{*this, {.x = 90, .y = 500, .tag = "停用", .enabled = false}};
    uo_xp_textbox uo_5{*this, {.x = 90, .y = 640, .tag = "123456"}};
};
const gallery::entry<xp_textbox> e2{"uo_xp_textbox", "Editable, with capitals, read only, disabled, a password"};

struct xp_editmask : gallery::page {
    xp_editmask(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_1.constructor.extend([this] {
            uo_1.of_setmask(host::mask_type::decimal, "###,##0.00");
            uo_1.of_align(host::align::right);
            uo_1.of_text("1234.5");
        });
    }
    uo_xp_editmask uo_1{*this, {.x = 90, .y = 80}};
    uo_xp_editmask uo_2{*this, {.x = 90, .y = 220, .tag = "停用", .enabled = false}};
};
const gallery::entry<xp_editmask> e3{"uo_xp_editmask", "An amount with its mask"};

}  // namespace
