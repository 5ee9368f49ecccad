#pragma once

#include "kerv_3/shell_controls/uo_commandbutton.h"
#include "zu_base/resize/w_autosize_other.h"

/// Changes the password of the operator who is signed in.
class w_pwd : public w_autosize_other {
public:
    w_pwd();

    class password : public host::single_line_edit {
    public:
        password(host::container& parent, int y, int taborder)
            : single_line_edit{parent,
                               {.x = 411,
                                .y = y,
                                .width = 430,
                                .height = 80,
                                .taborder = taborder,
                                .textsize = 9,
                                .borderstyle = host::border_style::lowered},
                               {.password = true}} {}
    };
    class label : public host::static_text {
    public:
        label(host::container& parent, int y, const QString& text)
            : static_text{parent,
                          {.x = 91,
                           .y = y,
                           .width = 293,
                           .height = 60,
                           .text = text,
                           .textsize = 9,
                           .backcolor = host::white,
                           .alignment = host::align::right}} {}
    };
    class button : public uo_commandbutton {
    public:
        button(host::container& parent, int y, int taborder, const QString& text, const QString& picture)
            : uo_commandbutton{parent,
                               {.x = 978, .y = y, .width = 366, .height = 80, .text = text, .taborder = taborder},
                               pale_button(picture)} {}
    };

    // clang-format off
    password   sle_3{*this, 428, 30};
    password   sle_2{*this, 284, 20};
    password   sle_1{*this, 92, 10};
    label      st_3 {*this, 440, "确    认："};
    label      st_2 {*this, 296, "新密码："};
    label      st_1 {*this, 104, "原密码："};
    button     cb_2 {*this, 428, 60, "退出", "pic\\Delete.ico"};
    button     cb_1 {*this, 284, 50, "保存", "pic\\Save.ico"};
    host::line ln_1 {*this, {}, {.beginx = 69, .beginy = 228, .endx = 1435, .endy = 228, .linecolor = 134217729, .linethickness = 8}};
    // clang-format on

private:
    void save();
};
