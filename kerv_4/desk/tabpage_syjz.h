#pragma once

#include "kerv_4/business/sale.h"
#include "kerv_4/desk/commission_list.h"
#include "kerv_4/desk/discount_entry.h"
#include "kerv_4/desk/goods_list.h"
#include "kerv_4/desk/sale_cart.h"
#include "kerv_4/desk/side_panes.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/common/kdr_u_sle.h"

/// The sale of goods and services: the customer, the cart, and what there is to pay.
class tabpage_syjz : public sheet_page {
public:
    tabpage_syjz(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override { customer.read_again(); }
    void fit_height(int height) override;
    bool unsaved() const override { return dw_syjz_1.row_count() > 0; }
    host::control* next_entry() override { return customer.before(sle_sp_find); }

    /// Puts one of the goods into the cart, on a new last line. False when it doesn't exist or can't be read.
    bool wf_find_cp(const host::decimal& product_id);
    /// Puts a suspended order on the empty page, as it was stored. False, with the page empty, when it cannot be read
    /// or no longer waits.
    bool resume(suspended_order order);

    // Tab leads from the customer to the goods and on to payment, then to what is needed less often.
    // clang-format off
    host::picture          p_2           {*this, {.x = 2341, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    host::picture          p_1           {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png", .originalsize = true}};
    commission_list        dw_sy_tc      {*this, {.x = 4210, .y = 1188}, "dw_tc_sy_in"};
    host::edit_mask        em_jine       {*this, {.x = 992, .y = 1832, .width = 384, .height = 92, .text = "0.00", .textsize = 11, .weight = 700, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .border = false}, {.displayonly = true, .mask = "###,###,##0.00", .masktype = host::mask_type::numeric}};
    host::static_text      st_2          {*this, {.x = 754, .y = 1840, .width = 265, .height = 72, .text = "金额：", .textsize = 11, .backcolor = host::white, .alignment = host::align::right}};
    kdr_u_sle              sle_youhui    {*this, {.x = 114, .y = 1828, .width = 288, .taborder = 52, .textsize = 10, .backcolor = host::white}, {.hint = "优惠金额"}};
    host::command_button   cb_jz         {*this, {.x = 1774, .y = 1828, .width = 315, .height = 108, .text = "立即结账", .taborder = 40, .textsize = 10}, {.leading = true}};
    host::command_button   cb_gd         {*this, {.x = 1435, .y = 1828, .width = 315, .height = 108, .text = "挂单", .taborder = 30, .textsize = 10}};
    host::static_text      st_zt         {*this, {.x = 1669, .y = 60, .width = 434, .height = 84, .text = "...", .textsize = 10, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white}};
    member_list            dw_member_find{*this, {.x = 59, .y = 192, .width = 1614, .taborder = 11}};
    search_box             sle_sp_find   {*this, {.x = 2455, .taborder = 14}, goods_list::hint};
    host::check_box        cbx_1         {*this, {.x = 3753, .y = 52, .width = 315, .height = 76, .text = "扫码模式", .taborder = 62, .textsize = 10, .textcolor = host::rgb(192, 192, 192), .backcolor = host::white}};
    host::command_button   cb_all_cp     {*this, {.x = 3465, .y = 44, .width = 247, .height = 92, .text = "刷新", .taborder = 64, .textsize = 10}};
    member_pane            dw_hyxx       {*this, {.x = 4210, .y = 272, .width = 1051, .height = 896}};
    goods_list             dw_spxx       {*this, {.x = 2130, .y = 192, .width = 2066, .height = 992, .taborder = 16}, {.dataobject = "dw_tv_sp_lei"}};
    host::check_box        cbx_sk        {*this, {.x = 1445, .y = 52, .width = 219, .height = 72, .text = "散客", .taborder = 12, .textsize = 10, .backcolor = host::white}};
    host::command_button   cb_member_find{*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 60, .textsize = 10}};
    search_box             sle_member    {*this, {.taborder = 10}, customer_choice::hint};
    page_bar               rr_syjz1      {*this, {.x = 69, .y = 16, .width = 2057, .height = 144}};
    sale_cart              dw_syjz_1     {*this, {.x = 59, .y = 192, .width = 2057, .height = 1372, .taborder = 50, .border = false}, {.dataobject = "dw_dan_in02", .hscrollbar = false}};
    page_bar               rr_syjz2      {*this, {.x = 69, .y = 1772, .width = 2057}};
    page_bar               rr_1          {*this, {.x = 2313, .y = 16, .width = 1783, .height = 144}};
    kdr_u_sle              sle_zk        {*this, {.x = 416, .y = 1828, .width = 311, .taborder = 54, .textsize = 10, .backcolor = host::white, .bringtotop = true}, {.hint = "折扣1-100"}};
    // clang-format on
    side_panes side{dw_spxx, dw_hyxx, &dw_sy_tc};
    customer_choice customer{
        {sle_member, cb_member_find, dw_member_find, dw_hyxx, &cbx_sk, &st_zt},
        {.chosen =
             [this] {
                 dw_syjz_1.reprice(customer.served()->walk_in());
                 dw_spxx.end_vain_search();
                 go_on();
             }},
    };
    discount_entry discount{{sle_youhui, sle_zk, em_jine}, [this] { return dw_syjz_1.total(); }};

private:
    void script_goods();
    void script_cart();
    void script_payment();

    /// Asks for a customer when none is chosen.
    bool has_customer();
    /// Puts the goods with this code into the cart, when a customer is chosen.
    void sell(const QString& code);

    void add_line(const goods& one);
    /// Adapts the commissions and the discount after a change of the cart.
    void follow_cart();
    void delete_line(long line);
    /// Asks, then stores the sale as an order that waits to be paid.
    void suspend();
    sale entered();

    std::optional<suspended_order> resumed_;
};
