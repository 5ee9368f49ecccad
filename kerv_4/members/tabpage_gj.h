/*
 * Declares a page where a member is chosen on the left, a note is typed below, and that member's
 * notes appear on the right. customer ties the search controls together and calls back: .left
 * empties the list of notes, .chosen fills it. It is declared after the controls because it is
 * built from them, and members are constructed in the order of declaration.
 */
#pragma once

#include "kerv_4/members/looks.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"

/// Notes on what was learned or agreed with a member.
class tabpage_gj : public sheet_page {
public:
    tabpage_gj(host::tab& parent, const host::design& placed);

    void clear() override;
    // The member may have been changed on another page meanwhile.
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    host::control* next_entry() override { return customer.before(mle_gj); }
    // Only a text counts: a chosen member without a note, or a note of mere spaces, can be dropped
    // without asking.
    bool unsaved() const override { return !mle_gj.text().trimmed().isEmpty(); }

    // clang-format off
    host::picture          p_3              {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    member_list            dw_gj_member_find{*this, {.x = 59, .y = 208, .width = 1614, .height = 1488, .taborder = 80}};
    kdr_u_dw               dw_gjjl          {*this, {.x = 2130, .y = 204, .width = 3483, .height = 1084, .taborder = 90, .border = false}, {.dataobject = "dw_member_gjjl"}};
    host::multi_line_edit  mle_gj           {*this, {.x = 105, .y = 296, .width = 1934, .height = 472, .taborder = 70, .textsize = 10, .backcolor = host::white, .border = false}, {.hint = "请填写跟进内容："}};
    // Starts with the same text that the counter gives for an empty note.
    page_label             st_gj            {*this, {.x = 1595, .y = 828, .width = 457, .height = 52, .text = "0/255 字", .alignment = host::align::center}};
    host::command_button   cb_gj_sk         {*this, {.x = 1627, .y = 1824, .width = 315, .height = 108, .text = "确 定", .taborder = 75, .textsize = 10}, {.leading = true}};
    member_pane            dw_gj_hyxx       {*this, {.x = 96, .y = 804, .width = 1253, .height = 840}};
    host::command_button   cb_gj_find       {*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 50, .textsize = 10}};
    search_box             sle_gj           {*this, {.taborder = 40}, customer_choice::hint};
    entry_panel            st_6             {*this, {.x = 82, .y = 272, .width = 1979, .height = 520}};
    page_bar               rr_1             {*this, {.x = 59, .y = 16, .width = 2039, .height = 144}};
    work_frame             r_gj_kj          {*this, {}};
    page_bar               rr_gj            {*this, {.x = 50, .y = 1768, .width = 2039}};
    // clang-format on
    customer_choice customer{{sle_gj, cb_gj_find, dw_gj_member_find, dw_gj_hyxx},
                             {.left = [this] { dw_gjjl.reset(); }, .chosen = [this] { list_notes(); }}};

private:
    // Needs a served member, since it takes the value without asking; .chosen is the place to call
    // it from.
    void list_notes();
    // Asks for the text first and the member second, and clears the page only once the note is
    // stored.
    void confirm();
};
