#include "kerv_1/frame/w_sheet.h"
#include "kerv_2/login/w_taskbar_frame.h"
#include "tests/gallery/gallery.h"

namespace {

struct many_pages : host::tab {
    using tab::tab;

    struct leaf : host::tab_page {
        leaf(many_pages& parent, const QString& text, const QString& picture = "", bool enabled = true)
            : tab_page{parent,
                       parent.room().with({.text = text, .enabled = enabled, .backcolor = host::rgb(214, 226, 242)}),
                       {.tabbackcolor = host::white, .picturename = picture}} {}
        host::static_text st_1{*this, {.x = 60, .y = 60, .width = 800, .height = 72, .text = text()}};
    };
    leaf tabpage_1{*this, "会员资料"}, tabpage_2{*this, "消费记录", "print"}, tabpage_3{*this, "已停用", "", false},
        tabpage_4{*this, "充值记录"}, tabpage_5{*this, "积分"}, tabpage_6{*this, "计次卡与套餐"},
        tabpage_7{*this, "提醒"}, tabpage_8{*this, "备注"};

    /// What the labels leave to the pages.
    host::design room() const {
        const int labels = perpendiculartext() ? 360 : multiline() ? 192 : 108;
        return {.x = 18,
                .y = tabposition() == host::tab_side::top ? labels : 16,
                .width = width() - 36,
                .height = height() - labels - 16};
    }
};

struct tab : gallery::page {
    tab(host::container& parent, const host::design& placed) : page{parent, placed} {
        invo_above.of_register(tab_above);
        invo_below.of_register(tab_below);
        invo_up.of_register(tab_up);
        invo_down.of_register(tab_down);
        invo_rows.of_register(tab_rows);
    }
    nvo_tab invo_above, invo_below, invo_up, invo_down, invo_rows;
    many_pages tab_above{*this, {.x = 90, .y = 80, .width = 2000, .height = 500}, {.boldselectedtext = true}};
    many_pages tab_below{
        *this, {.x = 90, .y = 640, .width = 2000, .height = 500}, {.tabposition = host::tab_side::bottom}};
    many_pages tab_rows{*this, {.x = 90, .y = 1200, .width = 2000, .height = 500}, {.multiline = true}};
    many_pages tab_up{*this, {.x = 2200, .y = 80, .width = 800, .height = 640}, {.perpendiculartext = true}};
    many_pages tab_down{*this,
                        {.x = 2200, .y = 800, .width = 800, .height = 640},
                        {.tabposition = host::tab_side::bottom, .perpendiculartext = true}};
};
const gallery::entry<tab> e1{"nvo_tab",
                             "Shaded labels above and below, upright or in rows, with arrows to those that do not fit"};
struct w_framed : w_taskbar_frame {
    w_framed() : w_taskbar_frame{{.title = "w_sheet"}} {
        open.extend([] { host::open_sheet<w_sheet>(); });
    }
};
const gallery::entry<gallery::opens<w_framed>> e2{"w_sheet", "A template for sheets, with such a tab"};

}  // namespace
