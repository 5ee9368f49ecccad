#pragma once

#include "host/window/controls.h"

/// The bar across the top of the frame: the store's name, links to the left, and at the right edge those that close
/// pages.
class uo_navigation : public host::user_object {
public:
    uo_navigation(host::container& parent, const host::design& placed);

    /// Colours the bar and everything on it.
    void of_setbackcolor(host::colour al_backcolor);
    void of_setsystitle(const QString& as_systitle, const QString& as_systitle_e);
    void of_setrevname(const QString& as_revname) { st_revname.set_text(as_revname); }
    void of_setcopyrights(const QString& as_copyrights) { shl_copyrights.set_text(as_copyrights); }

    // What the frame gives the bar before it is constructed.
    QString is_systitle = "", is_systitle_e = "", is_sysrevname = "", is_copyrights = "";
    host::colour il_backcolor = 0;

private:
    struct caption : host::static_text {
        caption(host::container& parent, const host::design& placed);
    };
    struct separator : caption {
        separator(host::container& parent, const host::design& placed);
    };
    struct web_link : host::static_hyperlink {
        web_link(host::container& parent, const host::design& placed);
    };

    void close_page();
    void choose_skin();
    void upgrade();

public:
    // clang-format off
    caption   st_exit       {*this, {.x = 1769, .text = "退出系统"}};
    separator st_separate_31{*this, {.x = 1728}};
    web_link  st_about      {*this, {.x = 494, .text = "软件教程"}};
    caption   st_closeall   {*this, {.x = 3575, .width = 343, .text = "关闭所有页"}};
    separator st_separate_4 {*this, {.x = 3918, .enabled = true}};
    caption   st_close      {*this, {.x = 3991, .width = 343, .text = "关闭当前页"}};
    web_link  shl_copyrights{*this, {.x = 1723, .y = 0, .width = 1573, .visible = false}};
    caption   st_help       {*this, {.x = 919, .text = "软件皮肤"}};
    caption   st_update     {*this, {.x = 1344, .text = "在线升级"}};
    separator st_separate_3 {*this, {.x = 1298}};
    separator st_separate_2 {*this, {.x = 869}};
    separator st_separate_1 {*this, {.x = 439}};
    web_link  shl_home      {*this, {.x = 69, .text = "Corvane官网", .alignment = host::align::left}};
    caption   st_revname    {*this, {.x = 3291, .y = 0, .width = 343, .text = "版本名称", .visible = false, .bringtotop = true}};
    caption   st_systitle   {*this, {.x = 155, .y = 88, .width = 1449, .height = 96, .text = "软件名称", .enabled = false, .textsize = 14, .weight = 700, .alignment = host::align::left}};
    // clang-format on
};
