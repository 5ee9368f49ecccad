#pragma once

#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_3/shell_controls/uo_commandbutton.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// A button in the column at the left, in front of its frame.
class operator_button : public uo_commandbutton {
public:
    operator_button(host::container& parent, int y, const QString& text, const QString& picture)
        : uo_commandbutton{
              parent,
              {.x = 110, .y = y, .width = 366, .height = 96, .text = text, .taborder = 30, .bringtotop = true},
              pale_button(picture)} {}
};

/// A sheet with the operators of the system and a column of buttons.
class operator_sheet : public w_taskbar_sheet {
public:
    // clang-format off
    kdr_u_dw          dw_1    {*this, {.x = 631, .y = 188, .width = 1573, .height = 2048, .taborder = 10}, {.dataobject = "dw_rybm"}};
    host::static_text st_title{*this, {.x = 622, .y = 32, .width = 485, .height = 68, .textsize = 12, .weight = 700, .backcolor = host::white}};
    host::picture     p_logo  {*this, {.x = 0, .y = 0, .width = 585, .height = 512, .enabled = false}, {.originalsize = true}};
    host::group_box   gb_op   {*this, {.x = 37, .y = 544, .width = 512, .height = 1068, .backcolor = host::white}};
    host::group_box   gb_op_2 {*this, {.x = 37, .y = 1584, .width = 512, .height = 660, .backcolor = host::white}};
    host::line        ln_1    {*this, {}, {.beginx = 622, .beginy = 128, .endx = 1097, .endy = 128, .linecolor = 16711680, .linethickness = 10}};
    // clang-format on

protected:
    explicit operator_sheet(const QString& title);
    /// Whether something has been entered and not saved.
    virtual bool unsaved() = 0;
    /// Asks whether unsaved entries may be lost; true when the user wants to keep them.
    bool keeps() { return unsaved() && !may_lose(*this); }
};
