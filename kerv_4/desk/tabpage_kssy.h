/*
 * Lays out the page that sells an amount without goods; each control is built in place by its
 * initializer. The customer and discount members come after the controls because they are handed
 * these on construction, and C++ initializes members in the order of their declaration. Three
 * boxes hold the money: em_xf_jine what is typed, em_yf_jine its copy before the discount, and
 * em_kssy_jine what is left to pay.
 */
#pragma once

#include "kerv_4/desk/commission_list.h"
#include "kerv_4/desk/discount_entry.h"
#include "kerv_4/pages/amount_line.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/common/kdr_u_em.h"
#include "zu_base/common/kdr_u_sle.h"

/// The sale of an amount, without goods.
class tabpage_kssy : public sheet_page {
public:
    // The controls exist before the body runs, so it can set their masks and connect their events
    // directly.
    tabpage_kssy(host::tab& parent, const host::design& placed);

    // Also runs as the callback of the payment window, so it has to leave the page ready for the
    // next sale.
    void clear() override;
    // The member's data may have changed while another page was in use.
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    bool unsaved() const override;
    host::control* next_entry() override { return customer.unless_choosing(em_xf_jine); }

    // clang-format off
    host::picture          p_3                {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    // Opens the choice of commissions, but not before there is something to pay.
    host::command_button   cb_1               {*this, {.x = 1659, .y = 1020, .width = 315, .height = 108, .text = "员工提成", .taborder = 50, .textsize = 10}};
    member_list            dw_kssy_member_find{*this, {.x = 59, .y = 196, .width = 1614, .height = 1488, .taborder = 11}};
    // Ends at 200 + 916 = 1116, which leaves a gap of 24 above the commissions at 1140.
    member_pane            dw_kssy_hyxx       {*this, {.x = 2194, .y = 200, .width = 1253, .height = 916}};
    // Receives the amount due as a single item with the number 1, since this page has no cart
    // lines.
    commission_list        dw_kssy_tc         {*this, {.x = 2194, .y = 1140}, "dw_tc_sy_in"};
    // Switches the masks of all three amount boxes together, and the choice is kept under
    // "SetMask".
    host::check_box        cbx_2              {*this, {.x = 229, .y = 252, .width = 347, .height = 104, .text = "带小数点", .taborder = 70, .textsize = 10, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white}};
    // The one amount box meant for typing; amount() takes its value from the text here.
    kdr_u_em               em_xf_jine         {*this, amount_box(576).with({.taborder = 20}), typed_amount};
    host::static_text      st_5               {*this, amount_label(576, "消费金额：")};
    host::static_text      st_3               {*this, amount_frame(576)};
    host::edit_mask        em_yf_jine         {*this, amount_box(796).with(not_typed), shown_amount};
    host::static_text      st_6               {*this, amount_label(796, "应付金额：").with(not_typed)};
    host::static_text      st_4               {*this, amount_frame(796)};
    host::static_text      st_kssy_zt         {*this, {.x = 1691, .y = 60, .width = 393, .height = 84, .textsize = 10, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white}};
    host::command_button   cb_kssy_member_find{*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 72, .textsize = 10}};
    // Goes to the customer member as a pointer. The page for points passes none, as it serves
    // members only.
    host::check_box        cbx_sssy_sk        {*this, {.x = 1445, .y = 52, .width = 219, .height = 72, .text = "散客", .taborder = 12, .textsize = 10, .backcolor = host::white}};
    search_box             sle_kssy_member    {*this, {.taborder = 10}, customer_choice::hint};
    kdr_u_sle              sle_kssy_zk        {*this, {.x = 416, .y = 1828, .width = 311, .taborder = 32, .textsize = 10, .backcolor = host::white}, {.hint = "折扣1-100"}};
    kdr_u_sle              sle_kssy_youhui    {*this, {.x = 114, .y = 1828, .width = 288, .taborder = 30, .textsize = 10, .backcolor = host::white}, {.hint = "优惠金额"}};
    // The mask given here lasts until the constructor calls show_cents.
    host::edit_mask        em_kssy_jine       {*this, {.x = 987, .y = 1832, .width = 526, .height = 92, .textsize = 11, .weight = 700, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .border = false}, {.displayonly = true, .mask = whole_amounts, .masktype = host::mask_type::numeric}};
    // The y values designed for this row, 1828 to 1840, hold until fit_height puts its controls on
    // one common y.
    host::static_text      st_kssy05          {*this, {.x = 750, .y = 1840, .width = 265, .height = 72, .text = "金额：", .textsize = 11, .backcolor = host::white, .alignment = host::align::right}};
    // Enter in the amount box or in either discount box runs the same handlers as a click here.
    host::command_button   cb_kssy_sk         {*this, {.x = 1659, .y = 1828, .width = 315, .height = 108, .text = "立即结账", .taborder = 40, .textsize = 10}, {.leading = true}};
    host::rectangle        r_kssy01           {*this, {.x = 82, .y = 200, .width = 2039, .height = 1540}, {.linecolor = host::rgb(192, 192, 192), .fillcolor = host::white, .linethickness = 4}};
    page_bar               rr_2               {*this, {.x = 82, .y = 16, .width = 2039, .height = 144}};
    page_bar               r_kssy02           {*this, {.x = 82, .y = 1772, .width = 2039}};
    // clang-format on
    customer_choice customer{
        {sle_kssy_member, cb_kssy_member_find, dw_kssy_member_find, dw_kssy_hyxx, &cbx_sssy_sk, &st_kssy_zt},
        {.hit_disables_walk_in = true, .walk_in_disables_search = true, .chosen = [this] { go_on(); }},
    };
    // Gets a function instead of a figure, so that it can ask for the amount as it stands at that
    // moment.
    discount_entry discount{{sle_kssy_youhui, sle_kssy_zk, em_kssy_jine}, [this] { return amount(); }};

private:
    /// The amount before the discount.
    host::decimal amount() const;
    // A common mask keeps the three amounts from being shown with different precision.
    void show_cents(bool on);
};
