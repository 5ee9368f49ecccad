#pragma once

#include <functional>

#include "kerv_4/pages/code_box.h"
#include "zu_base/datetime/uo_comctl_datetime.h"
#include "zu_base/resize/w_autosize_other.h"

/// Called with the key of each member who was saved, on any page: the list of members shows him.
inline std::function<void(const host::decimal& id)> when_member_saved;

/// Registers a new member, or changes one.
class w_member_add : public w_autosize_other {
public:
    /// 0 = a new member.
    explicit w_member_add(const host::decimal& id = 0);

    // Enter leads through the form to the button that saves it.
    // clang-format off
    host::picture_button cb_find {*this, {.x = 2597, .y = 476, .width = 91, .height = 76, .taborder = 50, .pointer = "HyperLink!"}, {.picturename = "ComputeToday5!"}};
    uo_comctl_datetime   uo_rq   {*this, {.x = 1924, .y = 476, .width = 663, .height = 76, .visible = false, .taborder = 60}};
    host::static_text    st_1    {*this, {.x = 219, .y = 1468, .width = 1262, .height = 56, .text = "开通微信电子云卡的顾客必须填写【手机号码】", .textsize = 10, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white}};
    code_box             cbx_1   {*this, {.enabled = false}, dw_1, "username", "card_number"};
    host::command_button cb_close{*this, {.x = 2322, .y = 1436, .width = 384, .height = 104, .text = "取 消", .taborder = 30, .textsize = 12}};
    host::command_button cb_save {*this, {.x = 1801, .y = 1436, .width = 384, .height = 104, .text = "保 存", .taborder = 20, .textsize = 12}, {.leading = true}};
    kdr_u_dw             dw_1    {*this, {.x = 73, .y = 44, .width = 3017, .height = 1324, .taborder = 10, .border = false}, {.dataobject = "dw_member_add", .hscrollbar = false, .vscrollbar = false}};
    // clang-format on

private:
    void start();
    /// Sets up the birthday, which is typed, or chosen in a picker that comes up over its field.
    void script_birthday();
    /// Shows the picker over the birthday, with the day that was typed or none. False when the open field is refused.
    bool show_picker();
    /// After a wrong date in the picker: a message, and back to the birthday.
    void refuse_birthday();
    /// Hides the picker, and goes back to the birthday.
    void leave_picker();
    /// Enters the member with this card number; false, with a message, when there is none.
    bool take_recommender(const QString& number);
    void save();
};
