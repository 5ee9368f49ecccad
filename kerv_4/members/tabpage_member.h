#pragma once

#include "kerv_4/business/booking.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The members of this shop: search, level, add, edit and delete.
class tabpage_member : public sheet_page {
public:
    tabpage_member(host::tab& parent, const host::design& placed);

    void clear() override;
    void fit_height(int height) override;
    host::control* next_entry() override { return &dw_member; }
    host::control* typed_entry() override { return &sle_member; }
    /// Reads the list again and goes to a member who was added or changed, whatever was searched for.
    void show_saved(const host::decimal& id);
    /// Reads the list again when this till has stored something since. The current row stays the same member.
    void come_back() override;

    // clang-format off
    host::picture            p_1           {*this, {.x = 87, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    search_box               sle_member    {*this, {.taborder = 10}, customer_choice::hint};
    host::command_button     cb_member_find{*this, {.x = 1157, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 20, .textsize = 10}};
    host::command_button     cb_new_member {*this, {.x = 1742, .y = 44, .width = 375, .height = 92, .text = "新增会员", .taborder = 30, .textsize = 10}};
    host::command_button     cb_edit_member{*this, {.x = 2208, .y = 44, .width = 375, .height = 92, .text = "修改信息", .taborder = 40, .textsize = 10}};
    host::command_button     cb_del_member {*this, {.x = 2674, .y = 44, .width = 375, .height = 92, .text = "删除会员", .taborder = 50, .textsize = 10}};
    host::drop_down_list_box ddlb_level    {*this, {.x = 3255, .y = 48, .width = 558, .height = 88, .taborder = 60, .textsize = 10, .weight = 700}, {.item = {every_level}, .allowedit = true, .sorted = true}};
    kdr_u_dw                 dw_member     {*this, {.x = 59, .y = 192, .width = 3895, .height = 1684, .taborder = 70, .border = false}, {.dataobject = "dw_member_mx"}};
    page_bar                 rr_member     {*this, {.x = 59, .y = 16, .width = 3895, .height = 144}};
    // clang-format on

private:
    static constexpr const char* every_level = "0001-所有等级";

    /// Reads the levels and the list; false when the list could not be read.
    bool read();
    void offer_levels();
    /// The entry of the level box that contains this text; the one for all levels when there is none.
    QString level_called(const QString& text) const;
    /// Filters the list by the search box and the chosen level.
    void show_asked();
    void edit();
    void remove();

    long read_at_ = booking::stored_count;
};
