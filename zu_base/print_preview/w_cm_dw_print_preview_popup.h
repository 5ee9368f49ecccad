#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/controls.h"
#include "host/window/window.h"
#include "zu_base/picture_buttons/zub_picture_command_button.h"
#include "zu_base/picture_buttons/zub_picture_status_button.h"

/// Shows any list or report as it will be printed. It works on a copy: the list itself stays as it is.
class w_cm_dw_print_preview_popup : public host::window {
public:
    explicit w_cm_dw_print_preview_popup(const host::ref<host::data_window>& adw_data);

    host::event<> ue_set_page{*this, "ue_set_page"};  ///< shows the current page, and how many there are
    host::event<> ue_saveas{*this, "ue_saveas"};
    host::event<> ue_open{*this, "ue_open"};
    /// Takes a text with the event: "2/3", a line feed and a percentage, or anything else for 100 %.
    host::event<> ue_zoom{*this, "ue_zoom"};
    host::event<> ue_print{*this, "ue_print"};
    host::event<> ue_printer_setup{*this, "ue_printer_setup"};
    host::event<> ue_print_option{*this, "ue_print_option"};  ///< 0 when the user left it by cancelling

    // clang-format off
    host::static_text           st_1         {*this, {.x = 741,  .y = 20, .width = 142, .height = 72, .text = "页码:", .textsize = 9}};
    host::static_text           st_pages     {*this, {.x = 887,  .y = 20, .width = 270, .height = 72, .text = "none", .textsize = 9}};
    host::static_text           st_ypos      {*this, {.x = 3383, .y = 20, .width = 180, .height = 72, .textsize = 9}};
    host::static_text           st_xpos      {*this, {.x = 3200, .y = 20, .width = 180, .height = 72, .textsize = 9}};
    zub_picture_command_button  uo_exit      {*this, {.x = 1541, .y = 8, .taborder = 70}, tool("exit!", "退出打印预览")};
    zub_picture_status_button   uo_zoomout   {*this, {.x = 1390, .y = 8}, tool("res\\zoomout.bmp")};
    zub_picture_status_button   uo_zoomin    {*this, {.x = 1275, .y = 8}, tool("res\\zoomin.bmp")};
    zub_picture_status_button   uo_move      {*this, {.x = 1166, .y = 8}, tool("res\\move.bmp")};
    zub_picture_command_button  uo_last_page {*this, {.x = 603,  .y = 8, .taborder = 60}, tool("VCRLast!", "到最后一页")};
    zub_picture_command_button  uo_next_page {*this, {.x = 494,  .y = 8, .taborder = 50}, tool("VCRNext!", "到下一页")};
    zub_picture_command_button  uo_prior_page{*this, {.x = 384,  .y = 8, .taborder = 40}, tool("VCRPrior!", "到上一页")};
    zub_picture_command_button  uo_first_page{*this, {.x = 274,  .y = 8, .taborder = 30}, tool("VCRFirst!", "到第一页")};
    zub_picture_command_button  uo_print     {*this, {.x = 151,  .y = 8, .taborder = 20}, tool("print!", "打印当前内容(随设置而变化)")};
    zub_picture_command_button  uo_setup     {*this, {.x = 41,   .y = 8, .taborder = 10}, tool("RunReport!", "设置打印参数")};
    host::data_window           dw_print     {*this, {.x = 9,    .y = 108, .width = 1559, .height = 768, .taborder = 130}};
    host::static_text           st_scale     {*this, {.x = 1659, .y = 20, .width = 280, .height = 72, .text = "显示比例：", .textsize = 9}};
    host::check_box             cbx_rule     {*this, {.x = 2994, .y = 16, .width = 190, .height = 72, .text = "标尺", .taborder = 120, .textsize = 9}, {.checked = true}};
    host::static_text           st_font      {*this, {.x = 2363, .y = 20, .width = 280, .height = 72, .text = "打印缩放：", .textsize = 9}};
    host::drop_down_list_box    ddlb_pre     {*this, {.x = 1943, .y = 12, .width = 400, .height = 84, .taborder = 80, .textsize = 9}, {.item = zooms}};
    host::command_button        cb_font_1    {*this, {.x = 2670, .y = 16, .width = 78,  .height = 76, .text = "<", .taborder = 90}, {.steps = true}};
    host::command_button        cb_font_2    {*this, {.x = 2898, .y = 16, .width = 78,  .height = 76, .text = ">", .taborder = 110}, {.steps = true}};
    host::edit_mask             em_font      {*this, {.x = 2661, .y = 12, .width = 320, .height = 84, .taborder = 100, .textsize = 9, .alignment = host::align::center}, {.mask = "###"}};
    // clang-format on

private:
    enum class pointer { plain, move, zoom_in, zoom_out };

    static const std::vector<QString> zooms;
    static zub_picture_design tool(const QString& picture, const QString& tip = "");

    void connect_tools();
    void connect_pointer();
    void set_pointer(const QString& name);
    /// Turns a mode of the pointer on, or off when it is on already.
    void switch_pointer(pointer mode);
    void zoom(const QString& text) { trigger(u"ue_zoom", 0, text); }
    int page_count() { return dw_print.describe("evaluate('pagecount()',0)").toInt(); }
    int zoom_percent() const { return dw_print.property("datawindow.print.preview.zoom").toInt(); }
    void scale_print(int by);
    int save();
    void open_report();

    pointer pointer_ = pointer::plain;
    bool dragging_ = false;
    QPoint held_;   ///< where the pointer was when the drag began
    QPoint place_;  ///< how far the pages were scrolled then
};
