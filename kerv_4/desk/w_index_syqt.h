#pragma once

#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_4/desk/tabpage_ckkj.h"
#include "kerv_4/desk/tabpage_gdlb.h"
#include "kerv_4/desk/tabpage_hycz.h"
#include "kerv_4/desk/tabpage_jfdf.h"
#include "kerv_4/desk/tabpage_kssy.h"
#include "kerv_4/desk/tabpage_syjz.h"
#include "kerv_4/desk/tabpage_ywdj.h"

/// The cashier's desk: everything that happens at the counter, on seven pages.
class w_index_syqt : public w_taskbar_sheet {
public:
    w_index_syqt();

    /// Turns to one of its pages, which is then ready for the next customer.
    void show_page(const desk_page& page) { tab_1.select_tab(page); }

    struct pages : host::tab {
        using tab::tab;

        // clang-format off
        ::tabpage_syjz tabpage_syjz{*this, {.text = "  收银记账  ", .tag = "pic\\10.png", .tabbackcolor = host::white}};
        ::tabpage_kssy tabpage_kssy{*this, {.text = "快速收银", .tag = "pic\\57.png", .tabbackcolor = host::white}};
        ::tabpage_ckkj tabpage_ckkj{*this, {.text = "次卡扣减", .tag = "pic\\1.png"}};
        ::tabpage_hycz tabpage_hycz{*this, {.text = "会员充值", .tag = "pic\\2.png"}};
        ::tabpage_jfdf tabpage_jfdf{*this, {.text = "积分兑换", .tag = "pic\\310.png"}};
        ::tabpage_gdlb tabpage_gdlb{*this, {.text = "挂单列表", .tag = "pic\\58.png", .tabbackcolor = host::white}};
        ::tabpage_ywdj tabpage_ywdj{*this, {.text = "单据管理", .tag = "pic\\4.png", .tabbackcolor = host::white}};
        // clang-format on

        desk_page& shown() const { return static_cast<desk_page&>(*selected_page()); }
        std::vector<desk_page*> all() {
            return {&tabpage_syjz, &tabpage_kssy, &tabpage_ckkj, &tabpage_hycz,
                    &tabpage_jfdf, &tabpage_gdlb, &tabpage_ywdj};
        }
    };

    // clang-format off
    host::command_button cb_2       {*this, {.x = 4251, .y = 108, .width = 352, .height = 92, .text = "新增商品", .visible = false, .taborder = 30, .textsize = 10}};
    host::command_button cb_4       {*this, {.x = 3781, .y = 108, .width = 352, .height = 92, .text = "新增会员", .visible = false, .taborder = 20, .textsize = 10}};
    host::static_text    st_new     {*this, {.x = 2254, .y = 124, .width = 315, .height = 76, .text = "清空页面", .textsize = 10, .weight = 700, .textcolor = 16711680, .backcolor = host::white, .pointer = "HyperLink!"}};
    host::static_text    st_win_name{*this, {.x = 1102, .y = 124, .width = 507, .height = 76, .text = "窗口名", .textsize = 12, .weight = 700, .textcolor = 12632256, .backcolor = host::white, .alignment = host::align::center}};
    pages                tab_1      {*this, {.x = 37, .y = 252, .width = 6149, .height = 2036, .taborder = 10, .textsize = 10, .backcolor = host::white, .selectedtab = 1, .boldselectedtext = true, .tabposition = host::tab_side::left}};
    host::picture        p_logo     {*this, {.x = 110, .y = 32, .width = 229, .height = 176}};
    // clang-format on

private:
    /// What the page switch does when another page has been selected, by a click or by a script.
    void page_changed();
};
