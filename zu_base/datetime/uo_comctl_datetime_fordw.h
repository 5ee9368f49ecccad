#pragma once

#include "zu_base/datetime/month_chooser.h"
#include "zu_base/datetime/u_analog_clock.h"

/// Chooses a date for a column of a data window, and a time where the column shows one.
class uo_comctl_datetime_fordw : public month_chooser {
public:
    uo_comctl_datetime_fordw(host::container& parent, const host::design& placed);
    /// Gives the calendar its least size and puts the other controls around it.
    void of_resize();

private:
    uo_comctl_monthcal& month() override { return uo_month; }
    void start_clock();

    host::command_button cb_close{
        *this,
        {.x = 1637, .y = 4, .width = 64, .height = 60, .text = "×", .tag = "取消并返回", .taborder = 20, .textsize = 9},
        {.cancel = true}};
    host::command_button uo_cancel{
        *this, {.x = 1472, .y = 568, .width = 233, .height = 88, .text = "取消", .taborder = 40}, {.cancel = true}};
    host::command_button uo_ok{
        *this, {.x = 1234, .y = 568, .width = 233, .height = 88, .text = "确定", .taborder = 30}, {.is_default = true}};
    uo_comctl_monthcal uo_month{*this, {.x = 0, .y = 76, .width = 1230, .height = 580, .border = true}};
    host::data_window dw_header{*this,
                                {.x = 0, .y = 0, .width = 1733, .height = 68, .enabled = false, .border = false},
                                {.dataobject = "dw_transtext", .hscrollbar = false, .vscrollbar = false}};
    u_analog_clock uo_clock{*this, {.x = 1248, .y = 84, .width = 448, .height = 468, .taborder = 20, .border = false}};
    host::group_box gb_clock{*this, {.x = 1239, .y = 52, .width = 471, .height = 508}};
};
