/*
 * Lays out the page on which a member's payment and gift are typed. The figures stand in rows of
 * box, label and frame that share one y, such as 576, so a row moves only when all three change.
 * `customer` is declared after the four controls it is given, so they are constructed by then; its
 * callback goes on with the work once a member is chosen. The positions of the bottom row and the
 * height of the frame are starting values, which fit_height() replaces.
 */
#pragma once

#include "kerv_4/desk/commission_list.h"
#include "kerv_4/pages/amount_line.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/common/kdr_u_em.h"

/// A member pays into his account.
class tabpage_hycz : public sheet_page {
public:
    tabpage_hycz(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    // A gift or a commission line alone already counts, even with no payment typed.
    bool unsaved() const override;
    host::control* next_entry() override { return customer.unless_choosing(em_cz_jine); }

    // clang-format off
    host::picture          p_5              {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    host::command_button   cb_3             {*this, {.x = 1659, .y = 1344, .width = 315, .height = 108, .text = "员工提成", .taborder = 60, .textsize = 10}};
    // Starts 20 below the member pane, which ends at 200 + 872 = 1072. No height is given here,
    // because fit_height() sets it.
    commission_list        dw_cz_tc         {*this, {.x = 2153, .y = 1092}, "dw_tc_cz_in"};
    member_pane            dw_cz_hyxx       {*this, {.x = 2153, .y = 200, .width = 1253, .height = 872}};
    // Lies over the left part of r_cz_kj, from x 59 to 1673 against 82 to 2121, so it shares its
    // space with the figures.
    member_list            dw_cz_member_find{*this, {.x = 59, .y = 196, .width = 1614, .height = 1488, .taborder = 11}};
    // Enter in this box presses Tab, so its tab order of 20 has to come just before the 30 of the
    // gift.
    kdr_u_em               em_cz_jine       {*this, amount_box(576).with({.taborder = 20}), typed_amount};
    host::static_text      st_12            {*this, amount_label(576, "充值金额：")};
    host::static_text      st_8             {*this, amount_frame(576)};
    kdr_u_em               em_zs_jine       {*this, amount_box(796).with({.taborder = 30}), typed_amount};
    host::static_text      st_10            {*this, amount_label(796, "赠送金额：").with(not_typed)};
    host::static_text      st_9             {*this, amount_frame(796)};
    host::edit_mask        em_dz_jine       {*this, amount_box(1136).with(not_typed), shown_amount};
    host::static_text      st_14            {*this, amount_label(1136, "实际到账：").with(not_typed)};
    host::static_text      st_13            {*this, amount_frame(1136)};
    host::command_button   cb_cz_sk         {*this, {.x = 1659, .y = 1828, .width = 315, .height = 108, .text = "立即充值", .taborder = 40, .textsize = 10}, {.leading = true}};
    // Leaves the gift out: for a payment of 300 with a gift of 30 it shows 300, while em_dz_jine
    // shows 330.
    host::edit_mask        em_czyf_jine     {*this, {.x = 987, .y = 1832, .width = 526, .height = 92, .text = "0", .textsize = 11, .weight = 700, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .border = false}, {.displayonly = true, .mask = whole_amounts, .masktype = host::mask_type::numeric}};
    host::static_text      st_cz_1          {*this, {.x = 398, .y = 1840, .width = 562, .height = 72, .text = "应付金额：", .textsize = 11, .backcolor = host::white, .alignment = host::align::right}};
    host::command_button   cb_cz_find       {*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 72, .textsize = 10}};
    search_box             sle_cz           {*this, {.taborder = 10}, customer_choice::hint};
    page_bar               rr_4             {*this, {.x = 82, .y = 16, .width = 2039, .height = 144}};
    host::rectangle        r_cz_kj          {*this, {.x = 82, .y = 200, .width = 2039, .height = 1540}, {.linecolor = host::rgb(192, 192, 192), .fillcolor = host::white, .linethickness = 4}};
    page_bar               rr_cz            {*this, {.x = 82, .y = 1772, .width = 2039}};
    // clang-format on
    customer_choice customer{
        {sle_cz, cb_cz_find, dw_cz_member_find, dw_cz_hyxx},
        {.chosen = [this] { go_on(); }},
    };

private:
    /// What the member pays.
    host::decimal amount() const;
    /// What the shop adds.
    host::decimal gift() const;
    /// Returns what the member pays. Without a member or an amount it asks for them, and returns nothing.
    std::optional<host::decimal> read_paid(const char* no_member, const char* no_amount);
    // Reads both figures, asks about unusual ones and opens the payment window. Any refusal
    // returns with the page as it was typed.
    void check_out();
};
