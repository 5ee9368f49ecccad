#pragma once

#include "host/datawindow/data_window.h"
#include "zu_base/resize/w_autosize.h"

/// Lets the user tick which columns of a list are printed, with its rows beside them. The list itself stays as it is.
class w_print_ok : public w_autosize {
public:
    explicit w_print_ok(host::data_window& source);

    host::event<> ue_setcol{*this, "ue_setcol"};  ///< shows the ticked columns and hides the others

    // clang-format off
    host::data_window    dw_col   {*this, {.x = 64,   .y = 72,   .width = 576,  .height = 1528, .taborder = 10}, {.dataobject = "d_selectcol"}};
    host::data_window    dw_action{*this, {.x = 686,  .y = 72,   .width = 2071, .height = 1528, .taborder = 10}};
    host::command_button cb_print {*this, {.x = 2080, .y = 1648, .width = 338,  .height = 88, .text = "打印(&P)", .taborder = 40, .textsize = 9}};
    host::command_button cb_close {*this, {.x = 2455, .y = 1648, .width = 338,  .height = 88, .text = "退出(&X)", .taborder = 50, .textsize = 9}, {.cancel = true}};
    host::command_button cb_pview {*this, {.x = 1705, .y = 1648, .width = 338,  .height = 88, .text = "打印预览", .taborder = 40, .textsize = 9}};
    host::group_box      gb_1     {*this, {.x = 18,   .y = 12,   .width = 645,  .height = 1624, .text = "选择列", .textsize = 9, .textcolor = 16711680}};
    host::group_box      gb_2     {*this, {.x = 667,  .y = 12,   .width = 2126, .height = 1624, .text = "数据预览", .textsize = 9, .textcolor = 16711680}};
    // clang-format on
};
