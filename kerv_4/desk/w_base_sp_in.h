#pragma once

#include <functional>

#include "kerv_4/pages/code_box.h"
#include "zu_base/resize/w_autosize_other.h"

/// New goods or a new service for the company.
class w_base_sp_in : public w_autosize_other {
public:
    /// `saved` runs once the new row is stored.
    explicit w_base_sp_in(std::function<void()> saved);

    // clang-format off
    code_box             cbx_1   {*this, {}, dw_1, "product_name", "bar_code"};
    host::command_button cb_close{*this, {.x = 2322, .y = 1436, .width = 384, .height = 104, .text = "取 消", .taborder = 30, .textsize = 12}};
    host::command_button cb_save {*this, {.x = 1801, .y = 1436, .width = 384, .height = 104, .text = "保 存", .taborder = 20, .textsize = 12}, {.leading = true}};
    kdr_u_dw             dw_1    {*this, {.x = 73, .y = 44, .width = 3081, .height = 1324, .taborder = 10, .border = false}, {.dataobject = "dw_base_sp_in", .hscrollbar = false, .vscrollbar = false}};
    // clang-format on

private:
    void start();
    void save();
    std::function<void()> saved_;
};
