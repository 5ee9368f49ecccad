#pragma once

#include "zu_base/picture_buttons/zub_picture_command_button_cancel.h"
#include "zu_base/picture_buttons/zub_picture_command_button_ok.h"
#include "zu_base/picture_buttons/zub_response.h"

/// Asks which pages are printed, and how often.
class w_cm_print_setup : public zub_response {
public:
    /// What pages: all, those of a typed range, or the current one.
    enum modes { all = 1, range, current };

    /// `answer` becomes mode, range and copies, "2&1,3,5-12&2"; it stays as it is when the user cancels. The report has
    /// this many pages.
    w_cm_print_setup(QString& answer, int page_count);

    host::event<> ue_check{*this, "ue_check"};

    // clang-format off
    zub_picture_command_button_cancel uo_2  {*this, {.x = 1349, .y = 188, .taborder = 30}};
    zub_picture_command_button_ok     uo_1  {*this, {.x = 1349, .y = 48,  .taborder = 50}};
    host::group_box        gb_2             {*this, {.x = 46,  .y = 632, .width = 1243, .height = 184, .text = "副本（打印份数）"}};
    host::group_box        gb_1             {*this, {.x = 46,  .y = 36,  .width = 1243, .height = 560, .text = "页面范围"}};
    host::radio_button     rb_all           {*this, {.x = 114, .y = 120, .width = 302,  .height = 76, .text = "全部(&A)"}, {.checked = true}};
    host::radio_button     rb_range         {*this, {.x = 110, .y = 288, .width = 411,  .height = 76, .text = "页码范围(&G)"}};
    host::single_line_edit sle_page_range   {*this, {.x = 503, .y = 288, .width = 709,  .height = 76, .enabled = false, .taborder = 40}};
    host::static_text      st_1             {*this, {.x = 119, .y = 412, .width = 1111, .height = 76, .text = "请键入页码和用“－”或“，”分隔的页码范", .enabled = false}};
    host::static_text      st_2             {*this, {.x = 119, .y = 468, .width = 672,  .height = 76, .text = "围（例如：1，3，5-12）。", .enabled = false}};
    host::static_text      st_3             {*this, {.x = 142, .y = 712, .width = 247,  .height = 64, .text = "打印份数", .enabled = false}};
    host::edit_mask        em_copy          {*this, {.x = 407, .y = 700, .width = 475,  .height = 76, .text = "1", .taborder = 50}, {.mask = "###", .spin = true, .lowest = 1}};
    host::radio_button     rb_curr          {*this, {.x = 114, .y = 204, .width = 357,  .height = 76, .text = "当前页(&e)"}};
    // clang-format on

private:
    void choose(modes mode);
    QString typed_pages() const;
    /// Shows a message when something is wrong, and puts the cursor there.
    bool check();

    const int page_count_;
    modes ii_print_mode = all;
};
