#include "kerv_1/frame/w_sheet.h"
#include "tests/gallery/gallery.h"

namespace {

struct drawn_tab : host::tab {
    drawn_tab(host::container& parent, int y, host::tab_side side)
        : tab{parent,
              {.x = 90, .y = y, .width = 1800, .height = 700, .backcolor = host::white},
              {.boldselectedtext = true, .tabposition = side}} {
        const auto pass_on = [this](auto to) {
            return [this, to](auto... values) { return (renderer.*to)(values...); };
        };
        constructor.extend([this] { renderer.of_register(*this); });
        ue_mousemove.extend(pass_on(&nvo_tab::mousemove));
        ue_lbuttondown.extend(pass_on(&nvo_tab::clicked));
        ue_lbuttondblclk.extend(pass_on(&nvo_tab::dbclicked));
    }
    nvo_tab renderer;

    struct sheet : host::tab_page {
        sheet(host::tab& parent, const char* text, bool enabled, const QString& picture = "")
            : tab_page{parent,
                       {.text = text, .enabled = enabled, .backcolor = host::rgb(190, 210, 240)},
                       {.tabbackcolor = host::white, .picturename = picture}} {}
    };
    sheet first{*this, "会员资料", true}, second{*this, "消费记录", true, "pic\\10.png"}, third{*this, "停用", false},
        fourth{*this, "积分", true}, fifth{*this, "更多的标签", true};
};

struct tabs : gallery::page {
    using page::page;
    drawn_tab above{*this, 80, host::tab_side::top}, below{*this, 900, host::tab_side::bottom};
};
const gallery::entry<tabs> e1{"nvo_tab", "Draws the labels of a tab, with arrows when they don't fit"};
const gallery::entry<gallery::opens<w_sheet>> e2{"w_sheet", "A template for sheets"};

}  // namespace
