#pragma once

#include "kerv_4/desk/goods_list.h"
#include "kerv_4/desk/sale_cart.h"
#include "kerv_4/desk/side_panes.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/print_box.h"

/// Goods and services for points: the cart never costs more points than the member has.
class tabpage_jfdf : public sheet_page {
public:
    tabpage_jfdf(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    bool unsaved() const override { return dw_jfdh_01.row_count() > 0; }
    host::control* next_entry() override { return customer.before(sle_sp_jfdh_find); }

    /// Puts one of the goods into the cart, on a new last line. False when it doesn't exist, isn't offered for points
    /// or can't be read.
    bool wf_jfdh_find_cp(const host::decimal& product_id);

    // clang-format off
    host::picture          p_9                {*this, {.x = 2341, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    host::picture          p_6                {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    print_box              cbx_jf_print       {*this, {.x = 165, .width = 384, .height = 72, .taborder = 70}, "jf_print"};
    member_pane            dw_jfdh_hyxx       {*this, {.x = 4206, .y = 192, .width = 1051, .height = 896}};
    goods_list             dw_jfdh_02         {*this, {.x = 2130, .y = 192, .width = 2066, .taborder = 16}, {.dataobject = "dw_tv_sp_jfdh", .hscrollbar = false}};
    host::command_button   cb_all_jfdh_cp     {*this, {.x = 3465, .y = 44, .width = 247, .height = 92, .text = "刷新", .taborder = 64, .textsize = 10}};
    search_box             sle_sp_jfdh_find   {*this, {.x = 2455, .taborder = 14}, goods_list::hint};
    host::command_button   cb_jfdh_sk         {*this, {.x = 1687, .width = 315, .height = 108, .text = "立即兑换", .taborder = 40, .textsize = 10}, {.leading = true}};
    host::static_text      st_jfdh01          {*this, {.x = 503, .width = 494, .height = 72, .text = "抵扣积分：", .textsize = 11, .backcolor = host::white, .alignment = host::align::right}};
    host::edit_mask        em_jfdh_jine       {*this, {.x = 1006, .width = 384, .height = 92, .textsize = 11, .weight = 700, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .border = false}, {.displayonly = true, .mask = "########0", .masktype = host::mask_type::decimal}};
    member_list            dw_jfdh_member_find{*this, {.x = 59, .y = 192, .width = 1614, .taborder = 11}};
    host::command_button   cb_jfdh_member_find{*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 60, .textsize = 10}};
    search_box             sle_jfdh_member    {*this, {.taborder = 10}, customer_choice::hint};
    page_bar               rr_5               {*this, {.x = 69, .y = 16, .width = 2057, .height = 144}};
    page_bar               rr_jfdh            {*this, {.x = 69, .width = 2057}};
    page_bar               rr_7               {*this, {.x = 2313, .y = 16, .width = 1783, .height = 144}};
    sale_cart              dw_jfdh_01         {*this, {.x = 59, .y = 192, .width = 2057, .taborder = 50, .border = false}, {.dataobject = "dw_jfdh_01", .hscrollbar = false}};
    // clang-format on
    side_panes side{dw_jfdh_02, dw_jfdh_hyxx};
    customer_choice customer{
        {sle_jfdh_member, cb_jfdh_member_find, dw_jfdh_member_find, dw_jfdh_hyxx},
        {.chosen =
             [this] {
                 dw_jfdh_02.end_vain_search();
                 go_on();
             }},
    };

private:
    void script_goods();
    void script_cart();
    /// Puts goods into the cart. False when that failed, or when the customer turned out to be deleted.
    bool pick(const host::decimal& product_id);
    void delete_line(long line);
    /// Shows the points that the cart costs. When the member has fewer, this line is deleted.
    void limit_points(long line);
    void save();

    void show_points();
};
