#pragma once

#include <functional>

#include "host/window/controls.h"
#include "zu_base/dwservices/kdr_u_dw.h"
#include "zu_base/resize/w_autosize_other.h"

/// New goods or a new service for the company.
class w_base_sp_in : public w_autosize_other {
public:
    /// `saved` runs once the new row is stored.
    explicit w_base_sp_in(std::function<void()> saved);

    // clang-format off
    host::check_box      cbx_1   {*this, {.x = 2720, .y = 88, .width = 343, .height = 96, .text = "自动生成", .taborder = 40, .textsize = 9, .backcolor = host::white}};
    host::command_button cb_close{*this, {.x = 2322, .y = 1436, .width = 384, .height = 104, .text = "取 消", .taborder = 30, .textsize = 12}};
    host::command_button cb_save {*this, {.x = 1801, .y = 1436, .width = 384, .height = 104, .text = "保 存", .taborder = 20, .textsize = 12}};
    kdr_u_dw             dw_1    {*this, {.x = 73, .y = 44, .width = 3081, .height = 1324, .taborder = 10, .border = false}, {.dataobject = "dw_base_sp_in", .hscrollbar = false, .vscrollbar = false}};
    // clang-format on

private:
    void start();
    void save();
    std::function<void()> saved_;
};
