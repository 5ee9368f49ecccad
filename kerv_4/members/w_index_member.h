/*
 * Joins the pages about members in one tab and guards entries that were not saved. Closing the
 * sheet and refreshing both ask the page that is shown, through its user_keeps_entries.
 */
#pragma once

#include "kerv_4/members/tabpage_gj.h"
#include "kerv_4/members/tabpage_jf.h"
#include "kerv_4/members/tabpage_level.h"
#include "kerv_4/members/tabpage_member.h"
#include "kerv_4/pages/w_page_sheet.h"

/// The member centre.
class w_index_member : public w_page_sheet {
public:
    w_index_member() : w_page_sheet{"会员管理", "刷新页面"} {
        // True means that the user wants to keep his entries, and is passed on as the answer to
        // the closing.
        closequery.extend([this] { return tab_1.shown().user_keeps_entries(); });
        // Reading the page again must not lose what was entered.
        st_new.clicked.replace([this] {
            if (!tab_1.shown().user_keeps_entries())
                tab_1.shown().clear();
        });
    }

    /// A hidden page without functions.
    struct tabpage_vx : sheet_page {
        using sheet_page::sheet_page;
        // clear() is pure in sheet_page; without this body the page could not be created.
        void clear() override {}
    };

    // The members bear the names of their classes, so each type is written with its scope to keep
    // the two apart.
    struct pages : page_tab {
        using page_tab::page_tab;

        // clang-format off
        ::tabpage_member tabpage_member{*this, {.text = "  会员列表  ", .tag = "pic\\6.png"}};
        w_index_member::tabpage_vx tabpage_vx{*this, {.text = "微信会员", .tag = "pic\\10.png", .visible = false}};
        ::tabpage_jf     tabpage_jf    {*this, {.text = "积分管理", .tag = "pic\\8.png"}};
        ::tabpage_gj     tabpage_gj    {*this, {.text = "跟进记录", .tag = "pic\\59.png"}};
        ::tabpage_level  tabpage_level {*this, {.text = "会员等级", .tag = "pic\\99.png"}};
        // clang-format on
    } tab_1{*this};

private:
    pages& tab() override { return tab_1; }
};
