/*
 * Declares a page that shows a member's present points, the change being typed and the points that
 * would remain. The change lives only in the text of em_zjjf; the two other figures are display
 * only and are worked out from it and from the served member. customer reports when a member is
 * chosen or left, so the figures follow. It is declared after the controls that it is built from.
 */
#pragma once

#include "kerv_4/members/looks.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"

/// Points given or taken by hand.
class tabpage_jf : public sheet_page {
public:
    tabpage_jf(host::tab& parent, const host::design& placed);

    /// Reads the points again: they may have been spent on the desk.
    void come_back() override;
    // Also ends a successful confirm, which leaves the page ready for the next member.
    void clear() override;
    void fit_height(int height) override;
    host::control* next_entry() override { return customer.before(em_zjjf); }
    // A figure without a member, or a member without a figure, is not worth a question when the
    // page is left.
    bool unsaved() const override { return customer.served() && change() != 0; }

    // clang-format off
    host::picture          p_2              {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    member_pane            dw_jf_hyxx       {*this, {.x = 2153, .y = 200, .width = 1253, .height = 872}};
    member_list            dw_jf_member_find{*this, {.x = 59, .y = 208, .width = 1614, .height = 1488, .taborder = 50}};
    // States the sign convention that change relies on: the sign alone decides between giving and
    // taking, there is no separate switch.
    page_label             st_jf6           {*this, {.x = 133, .y = 1844, .width = 1399, .height = 84, .text = "扣减积分填写 - 号，例如扣100分填写 -100"}};
    points_box             em_xyjf          {*this, {.x = 1143, .y = 572, .taborder = 50, .textcolor = host::rgb(128, 128, 128)}, {.displayonly = true, .mask = "###,###,##0"}};
    points_box             em_syjf          {*this, {.x = 1143, .y = 1140, .taborder = 50, .textcolor = host::rgb(128, 128, 128)}, {.displayonly = true, .mask = "###,###,##0"}};
    page_label             st_5             {*this, {.x = 425, .y = 1156, .width = 517, .text = "剩余积分：", .textsize = 11, .weight = 700}};
    page_label             st_4             {*this, {.x = 425, .y = 872, .width = 517, .text = "增减积分：", .textsize = 11, .weight = 700, .textcolor = host::window_text}};
    page_label             st_3             {*this, {.x = 425, .y = 588, .width = 517, .text = "现有积分：", .textsize = 11, .weight = 700}};
    // The only one of the three figures that can be typed into. Its text is the single source for
    // change.
    points_box             em_zjjf          {*this, {.x = 1138, .y = 856, .taborder = 40, .textcolor = host::rgb(255, 0, 0)}, {.mask = "#######"}};
    entry_panel            st_2             {*this, {.x = 197, .y = 528, .width = 1746}};
    entry_panel            st_1             {*this, {.x = 197, .y = 1104, .width = 1746}};
    entry_panel            st_8             {*this, {.x = 197, .y = 816, .width = 1746}};
    host::command_button   cb_jf_sk         {*this, {.x = 1627, .y = 1832, .width = 315, .height = 108, .text = "确 定", .taborder = 50, .textsize = 10}, {.leading = true}};
    host::command_button   cb_jf_find       {*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 30, .textsize = 10}};
    search_box             sle_jf           {*this, {.taborder = 20}, customer_choice::hint};
    page_bar               rr_4             {*this, {.x = 59, .y = 16, .width = 2039, .height = 144}};
    work_frame             r_jf_kj          {*this, {}};
    page_bar               rr_jf            {*this, {.x = 50, .y = 1776, .width = 2039}};
    // clang-format on
    customer_choice customer{{sle_jf, cb_jf_find, dw_jf_member_find, dw_jf_hyxx},
                             {.left = [this] { show_points(); },
                              .chosen =
                                  [this] {
                                      // The figures come first, so they already belong to the new
                                      // member when the cashier goes on to the next entry.
                                      show_points();
                                      go_on();
                                  }}};

private:
    // Parses the text anew at each call, so it can't fall behind the entry; once em_zjjf is
    // emptied, a later call no longer gives the old figure.
    host::decimal change() const;
    // Must run after anything that alters the member or the entry, as nothing else fills the two
    // display boxes.
    void show_points();
    /// Whether a change of this member's points is entered; says what is missing.
    bool check();
    // Runs check itself, since a click on the button doesn't pass through Enter. Large changes
    // need a further confirmation.
    void confirm();
};
