#pragma once

#include "host/window/window.h"
#include "kerv_3/shell_controls/nvo_drag.h"
#include "kerv_3/shell_controls/uo_sle.h"

/// The first window: an employee signs in with phone number and password.
class w_login : public host::window {
public:
    w_login();

    /// A box that shows its tag as its hint and its tip.
    struct entry : uo_sle {
        entry(host::container& parent, const host::design& placed, bool password = false);
    };

    // The first in the list lies in front.
    // clang-format off
    host::check_box      cbx_1   {*this, {.x = 3296, .y = 1060, .width = 343, .height = 76, .text = " 记住账号", .textsize = 9, .textcolor = host::window_text, .backcolor = host::white}, {.checked = true}};
    host::command_button cb_3    {*this, {.x = 3835, .y = 1888, .width = 224, .height = 96, .text = "退出", .taborder = 5, .textsize = 9}};
    entry                sle_pwd {*this, {.x = 2359, .y = 1056, .tag = "请输入密码", .taborder = 3}, true};
    entry                sle_uid {*this, {.x = 2359, .y = 884, .tag = "请输入账号", .taborder = 2}};
    host::picture        p_logo  {*this, {.x = 0, .y = 0, .width = 4078, .height = 2008, .enabled = false}, {.picturename = "pic\\index0.png"}};
    host::command_button cb_login{*this, {.x = 2245, .y = 1236, .width = 457, .height = 120, .text = " 登 录", .taborder = 4, .textsize = 9, .weight = 700, .bringtotop = true}, {.leading = true}};
    // clang-format on

private:
    void check_login();
    void refuse(const QString& text, host::edit* focus);

    nvo_drag invo_drag;
};
