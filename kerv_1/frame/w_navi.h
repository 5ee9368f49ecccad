#pragma once

#include "host/window/controls.h"
#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_3/shell_controls/uo_datawindow_navigation.h"
#include "kerv_4/reminders/f_index_jrxf.h"
#include "kerv_4/reminders/reminder.h"
#include "zu_base/datetime/uo_comctl_datetime.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The home sheet: the modules on the left, and beside them the home page or the items of the chosen module.
class w_navi : public w_taskbar_sheet {
public:
    w_navi();

    /// Shows the home page in place of a module's items, or hides it. Its figures are read again each time.
    void show_home_page(bool on);
    void find_reminders();

    // The home page lies over the item list.
    // clang-format off
    kdr_u_dw             dw_index_03{*this, {.x = 4489, .y = 216, .width = 718, .height = 1872, .taborder = 0, .border = false}, {.dataobject = "dw_index_03", .hscrollbar = false, .vscrollbar = false}};
    kdr_u_dw             dw_index_02{*this, {.x = 713, .y = 1184, .width = 3040, .height = 936, .taborder = 30, .border = false}, {.dataobject = reminder_tiles(), .hscrollbar = false, .vscrollbar = false}};
    host::static_text    st_index_rq{*this, {.x = 1248, .y = 72, .width = 1705, .height = 76, .text = "正在努力加载中，请稍后", .visible = false, .textsize = 10, .weight = 400, .textcolor = 134217744, .backcolor = host::white}};
    host::picture_button cb_find    {*this, {.x = 1083, .y = 64, .width = 91, .height = 76, .taborder = 50, .pointer = "HyperLink!"}, {.picturename = "Update5!"}};
    uo_comctl_datetime   uo_index_rq{*this, {.x = 649, .y = 64, .width = 425, .height = 76, .visible = false, .taborder = 40}};
    kdr_u_dw             dw_index_01{*this, {.x = 713, .y = 364, .width = 3040, .height = 624, .taborder = 0, .border = false}, {.dataobject = "dw_index_01", .hscrollbar = false, .vscrollbar = false}};
    host::group_box      gb_index_03{*this, {.x = 4475, .y = 180, .width = 759, .height = 2140, .textcolor = host::rgb(192, 220, 192), .backcolor = host::white}};
    host::group_box      gb_index_02{*this, {.x = 649, .y = 1076, .width = 3799, .height = 1280, .textcolor = host::rgb(192, 220, 192), .backcolor = host::white}};
    host::group_box      gb_index_01{*this, {.x = 649, .y = 180, .width = 3799, .height = 876, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white}};
    uo_datawindow_navigation dw_module  {*this, {.x = 0, .y = 0, .width = 585, .height = 2412, .taborder = 10}, {.dataobject = "dw_view_module"}};
    uo_datawindow_navigation dw_function{*this, {.x = 585, .y = 0, .width = 4786, .height = 2412, .taborder = 20}, {.dataobject = "dw_view_function"}};
    // clang-format on

private:
    void load();
    void choose_first_day();
    void find_figures();
    void show_figures(const std::optional<shop_figures>& found);
    void show_reminder(const QString& name, const QString& count);
    void show_items();
    /// Moves over the tiles with the arrow keys; returns 1 when it has used the key.
    long choose_tile(int key);
    void go_to_tile(long tile);
    void mark_tile(bool on);
    void arrange();
    /// On a large screen the items move from the upper left towards the middle.
    void centre_items();

    QDate day_, first_day_;  ///< when the figures were read, and since when they count
    int waited_ = 0;         ///< ticks of the timer
    long tile_ = 0;          ///< the tile that was clicked, or that the arrow keys have reached
};
