/*
 * Lays out a sheet with a column of command buttons, a title and a set of tab pages. The design
 * values give the starting positions, and the gaps measured at opening then decide how the pages
 * and the lower frame grow. The controls are public, while the drawing of the tab labels stays
 * with the sheet.
 */
#pragma once

#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_3/shell_controls/uo_commandbutton.h"
#include "kerv_3/tab_renderer/nvo_tab.h"

/// A template for sheets: buttons on the left, and pages that fill the rest and follow the window.
class w_sheet : public w_taskbar_sheet {
public:
    w_sheet();

    // Supplies x, width and height for the whole column, so a button states only its y, its text
    // and what differs.
    struct operation : uo_commandbutton {
        operation(host::container& parent, const host::design& placed, const QString& picture);
    };
    struct pages : host::tab {
        pages(host::container& parent, const host::design& placed);
        host::tab_page tabpage_1{
            *this, {.x = 18, .y = 108, .width = 3973, .height = 1956, .text = "权限管理", .backcolor = host::white}};
    };

    // clang-format off
    operation         cb_export{*this, {.y = 1280, .text = "导出", .visible = false, .enabled = false, .taborder = 70}, "..\\BMP\\Excel.ico"};
    // The buttons stand 160 apart from y 640 on. The hidden export button keeps the place at 1280,
    // which leaves a gap between 1120 and 1440.
    operation         cb_print {*this, {.y = 1440, .text = "打印", .taborder = 80}, "pic\\Print.ico"};
    operation         cb_save  {*this, {.y = 1120, .text = "保存", .taborder = 60}, "pic\\Save.ico"};
    operation         cb_delete{*this, {.y = 960, .text = "删除", .taborder = 50}, "pic\\Delete.ico"};
    operation         cb_insert{*this, {.y = 800, .text = "插入", .taborder = 40}, "pic\\Insert.ico"};
    operation         cb_search{*this, {.y = 640, .text = "查询", .taborder = 30}, "pic\\Search.ico"};
    pages             tab_1    {*this, {.x = 622, .y = 160, .width = 4009, .height = 2080, .taborder = 10, .backcolor = host::white}};
    host::static_text st_title {*this, {.x = 622, .y = 32, .width = 343, .height = 68, .text = "权限管理", .enabled = false, .textsize = 12, .weight = 700, .backcolor = host::white}};
    host::picture     p_logo   {*this, {.width = 585, .height = 512, .enabled = false}, {.originalsize = true}};
    host::group_box   gb_op    {*this, {.x = 37, .y = 544, .width = 512, .height = 1068, .backcolor = host::white}};
    host::group_box   gb_op_2  {*this, {.x = 37, .y = 1584, .width = 512, .height = 660, .backcolor = host::white}};
    host::line        ln_1     {*this, {}, {.beginx = 622, .beginy = 128, .endx = 1097, .endy = 128, .linecolor = host::rgb(0, 0, 255), .linethickness = 10}};
    // clang-format on

protected:
    nvo_tab invo_tab;  ///< draws the labels of `tab_1`

private:
    // Both are 0 until open measures them. With a width of 4700 at opening, il_gapx is 4700 - 622
    // - 4009 = 69, and at 5000 the pages become 5000 - 622 - 69 = 4309 wide.
    int il_gapx = 0, il_gapy = 0;  ///< the room right of the pages and below them
};
