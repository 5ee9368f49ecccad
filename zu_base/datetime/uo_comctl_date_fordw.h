#pragma once

#include "zu_base/datetime/month_chooser.h"

/// Chooses a date for a column of a data window: a click on a day does it.
class uo_comctl_date_fordw : public month_chooser {
public:
    uo_comctl_date_fordw(host::container& parent, const host::design& placed);

private:
    uo_comctl_monthcal& month() override { return uo_month; }

    uo_comctl_monthcal uo_month{*this, {.x = 0, .y = 0, .width = 1230, .height = 584}};
    host::command_button uo_ok{
        *this, {.x = 745, .y = 496, .width = 229, .height = 84, .text = "确定", .taborder = 10, .bringtotop = true}};
};
