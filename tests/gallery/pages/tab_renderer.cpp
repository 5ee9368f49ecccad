#include "kerv_1/frame/w_sheet.h"
#include "tests/gallery/gallery.h"

namespace {

struct many_pages : host::tab {
    many_pages(host::container& parent, int y, host::tab_side side)
        : tab{parent,
              {.x = 90, .y = y, .width = 2000, .height = 640},
              {.boldselectedtext = true, .tabposition = side}} {}

    struct leaf : host::tab_page {
        leaf(host::tab& parent, const QString& text, const QString& picture = "", bool enabled = true)
            : tab_page{parent,
                       {.x = 18,
                        .y = parent.tabposition() == host::tab_side::top ? 108 : 16,
                        .width = 1964,
                        .height = 516,
                        .text = text,
                        .enabled = enabled,
                        .backcolor = host::rgb(214, 226, 242)},
                       {.tabbackcolor = host::white, .picturename = picture}} {}
        host::static_text st_1{*this, {.x = 60, .y = 60, .width = 800, .height = 72, .text = text()}};
    };
    leaf tabpage_1{*this, "会员资料"}, tabpage_2{*this, "消费记录", "print"}, tabpage_3{*this, "已停用", "", false},
        tabpage_4{*this, "充值记录"}, tabpage_5{*this, "积分"}, tabpage_6{*this, "计次卡与套餐"},
        tabpage_7{*this, "提醒"}, tabpage_8{*this, "备注"};
};

struct tab : gallery::page {
    tab(host::container& parent, const host::design& placed) : page{parent, placed} {
        invo_above.of_register(tab_above);
        invo_below.of_register(tab_below);
    }
    nvo_tab invo_above, invo_below;
    many_pages tab_above{*this, 80, host::tab_side::top}, tab_below{*this, 800, host::tab_side::bottom};
};
const gallery::entry<tab> e1{"nvo_tab", "Shaded labels above and below, with arrows to those that do not fit"};
const gallery::entry<gallery::opens<w_sheet>> e2{"w_sheet", "A template for sheets, with such a tab"};

}  // namespace
