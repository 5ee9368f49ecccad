#pragma once

#include "kerv_4/pages/search_box.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// Orders that wait to be paid, of walk-in customers or of members.
class tabpage_gdlb : public sheet_page {
public:
    tabpage_gdlb(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override;
    void fit_height(int height) override;
    host::control* next_entry() override { return &dw_gd_01; }
    host::control* typed_entry() override { return sle_gd_member.enabled() ? &sle_gd_member : nullptr; }

    // clang-format off
    host::picture          p_7              {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    host::radio_button     rb_all           {*this, {.x = 1796, .y = 52, .width = 274, .height = 76, .text = "全部", .taborder = 38, .textsize = 10, .backcolor = host::white}};
    host::radio_button     rb_sk_zt         {*this, {.x = 2098, .y = 52, .width = 274, .height = 76, .text = "散客", .taborder = 40, .textsize = 10, .backcolor = host::white}};
    host::radio_button     rb_hy_zt         {*this, {.x = 2400, .y = 52, .width = 274, .height = 76, .text = "会员", .taborder = 42, .textsize = 10, .backcolor = host::white}};
    host::command_button   cb_gd_sk         {*this, {.x = 2277, .y = 1828, .width = 315, .height = 108, .text = "立即结算", .taborder = 60, .textsize = 10}, {.leading = true}};
    kdr_u_dw               dw_gd_01         {*this, {.x = 59, .y = 192, .width = 2674, .height = 1372, .taborder = 50, .border = false}, {.dataobject = "dw_gdlb_br", .hscrollbar = false}};
    host::command_button   cb_gd_member_find{*this, {.x = 1500, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 20, .textsize = 10}};
    search_box             sle_gd_member    {*this, {.width = 1300, .taborder = 10}, "请输入姓名/手机号"};
    page_bar               rr_6             {*this, {.x = 69, .y = 16, .width = 2674, .height = 144}};
    page_bar               rr_gd            {*this, {.x = 69, .y = 1772, .width = 2674}};
    // clang-format on

private:
    void list();
    /// Filters the orders by kind of customer and by the search box, which finds members only.
    void show_asked();
    /// Puts the current order on the sale page, unless another till has paid or deleted it meanwhile.
    void resume();
};
