#pragma once

#include "kerv_4/desk/commission_list.h"
#include "kerv_4/desk/side_panes.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/print_box.h"

/// The use of count cards: a member's cards, and what is taken from them.
class tabpage_ckkj : public sheet_page {
public:
    tabpage_ckkj(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    bool unsaved() const override { return dw_ckkj_01.row_count() > 0; }
    host::control* next_entry() override { return customer.before(dw_ckkj_02); }
    host::control* typed_entry() override { return customer.search_entry(); }

    // clang-format off
    host::picture          p_4                {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    print_box              cbx_ck_print       {*this, {.x = 165, .width = 498, .height = 92, .taborder = 70}, "ck_print"};
    commission_list        dw_ckkj_tc         {*this, {.x = 4238, .y = 1188}, "dw_tc_ckkj_in"};
    host::static_text      st_1               {*this, {.x = 2150, .y = 64, .width = 1800, .height = 72, .text = "会员剩余次卡，双击选择服务项目", .textsize = 10, .textcolor = host::rgb(192, 192, 192), .backcolor = host::white}};
    member_pane            dw_ckkj_hyxx       {*this, {.x = 4238, .y = 192, .width = 1051, .height = 896}};
    kdr_u_dw               dw_ckkj_02         {*this, {.x = 2130, .y = 192, .width = 2066, .visible = false, .taborder = 20, .border = false}, {.dataobject = "dw_member_card_sy", .hscrollbar = false}};
    member_list            dw_member_ckkj_find{*this, {.x = 59, .y = 192, .width = 2057, .taborder = 11}};
    host::command_button   cb_ckkj            {*this, {.x = 1687, .width = 315, .height = 108, .text = "立即扣减", .taborder = 40, .textsize = 10}, {.leading = true}};
    kdr_u_dw               dw_ckkj_01         {*this, {.x = 59, .y = 192, .width = 2057, .border = false}, {.dataobject = "dw_member_card_in", .hscrollbar = false}};
    host::command_button   cb_member_ckkj_find{*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 60, .textsize = 10}};
    search_box             sle_ckkj_member    {*this, {.taborder = 10}, customer_choice::hint};
    page_bar               rr_3               {*this, {.x = 69, .y = 16, .width = 2057, .height = 144}};
    page_bar               rr_ckkj            {*this, {.x = 69, .width = 2057}};
    // clang-format on
    side_panes side{dw_ckkj_02, dw_ckkj_hyxx, &dw_ckkj_tc};
    customer_choice customer{
        {sle_ckkj_member, cb_member_ckkj_find, dw_member_ckkj_find, dw_ckkj_hyxx},
        {.accepts = [this](const host::decimal& id) { return read_cards(id); },
         .left =
             [this] {
                 dw_ckkj_02.reset();
                 dw_ckkj_02.hide();
                 dw_ckkj_01.reset();
                 dw_ckkj_tc.clear();
             },
         .chosen =
             [this] {
                 customer.unlock();  // text that is typed in the list of cards goes to the search box
                 go_on();
             }},
    };

private:
    /// Shows the cards that the member can use; false, with a message, when there are none.
    bool read_cards(const host::decimal& member_id);
    /// Takes one use of a card, and counts it on the line of this card; false when none is left.
    bool pick(long row);
    /// Asks, then gives all uses back to the cards.
    void pick_again();
    std::vector<commission_line> lines() const;
    void save();
};
