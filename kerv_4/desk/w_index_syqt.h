/*
 * Declares the window that holds the counter's pages side by side in one tab. The base class
 * reaches them through tab, while the window's own buttons act on single pages through tab_1.
 * Creating goods from here therefore refreshes lists on two pages at once.
 */
#pragma once

#include "kerv_4/desk/tabpage_ckkj.h"
#include "kerv_4/desk/tabpage_gdlb.h"
#include "kerv_4/desk/tabpage_hycz.h"
#include "kerv_4/desk/tabpage_jfdf.h"
#include "kerv_4/desk/tabpage_kssy.h"
#include "kerv_4/desk/tabpage_syjz.h"
#include "kerv_4/desk/tabpage_ywdj.h"
#include "kerv_4/pages/w_page_sheet.h"

/// The cashier's desk: everything that happens at the counter, on seven pages.
class w_index_syqt : public w_page_sheet {
public:
    w_index_syqt();

    // Each page is named like its type, so the type needs the leading :: to keep the two apart.
    struct pages : page_tab {
        using page_tab::page_tab;

        // clang-format off
        ::tabpage_syjz tabpage_syjz{*this, {.text = "  收银记账  ", .tag = "pic\\10.png"}};
        ::tabpage_kssy tabpage_kssy{*this, {.text = "快速收银", .tag = "pic\\57.png"}};
        ::tabpage_ckkj tabpage_ckkj{*this, {.text = "次卡扣减", .tag = "pic\\1.png"}};
        ::tabpage_hycz tabpage_hycz{*this, {.text = "会员充值", .tag = "pic\\2.png"}};
        ::tabpage_jfdf tabpage_jfdf{*this, {.text = "积分兑换", .tag = "pic\\310.png"}};
        ::tabpage_gdlb tabpage_gdlb{*this, {.text = "挂单列表", .tag = "pic\\58.png"}};
        ::tabpage_ywdj tabpage_ywdj{*this, {.text = "单据管理", .tag = "pic\\4.png"}};
        // clang-format on
    };

    // clang-format off
    host::command_button cb_2       {*this, {.x = 4251, .y = 108, .width = 352, .height = 92, .text = "新增商品", .taborder = 30, .textsize = 10}};
    host::command_button cb_4       {*this, {.x = 3781, .y = 108, .width = 352, .height = 92, .text = "新增会员", .taborder = 20, .textsize = 10}};
    pages                tab_1{*this};
    // clang-format on

private:
    // Returns the member itself, so the base class and this window work on the same pages.
    pages& tab() override { return tab_1; }
};
