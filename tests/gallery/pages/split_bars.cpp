#include "host/datawindow/data_window.h"
#include "tests/gallery/gallery.h"
#include "zu_base/split_bars/ufc_u_splitbar.h"
#include "zu_base/split_bars/uo_zub_splitbar.h"

namespace {

struct list : host::data_window {
    list(host::container& parent, const host::design& placed, const QString& heading,
         std::initializer_list<const char*> rows)
        : data_window{parent, host::design{.border = true}.with(placed)} {
        create(
            "datawindow(units=0 color=16777215) header(height=80 color=67108864) detail(height=72) "
            "table(column=(type=char(40) name=name dbname=\"name\")) "
            "text(band=header x=20 y=12 width=500 height=56 font.height=-9 text=\"" +
            heading + "\") column(band=detail id=1 x=20 y=8 width=500 height=56 font.height=-9 edit.displayonly=yes)");
        for (const auto* row : rows) set_item(insert_row(), u"name", QString{row});
    }
};

struct splitbar : gallery::page {
    splitbar(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_upright.of_register(dw_members, split_bar::left);
        uo_upright.of_register(dw_orders, split_bar::right);
        for (auto* upper : std::initializer_list<host::control*>{&dw_members, &uo_upright, &dw_orders})
            uo_lying.of_register(upper, split_bar::above);
        uo_lying.of_register(mle_note, split_bar::below);
    }
    list dw_members{*this, {.x = 90, .y = 80, .width = 800, .height = 800}, "会员", {"张三", "李四", "王五"}};
    uo_zub_splitbar uo_upright{*this, {.x = 890, .y = 80, .width = 20, .height = 800}};
    list dw_orders{*this, {.x = 910, .y = 80, .width = 1200, .height = 800}, "订单", {"洗车", "打蜡"}};
    uo_zub_splitbar uo_lying{*this, {.x = 90, .y = 880, .width = 2020, .height = 20}};
    host::multi_line_edit mle_note{*this, {.x = 90, .y = 900, .width = 2020, .height = 400, .text = "备注"}};
};
const gallery::entry<splitbar> e1{"uo_zub_splitbar", "Between two lists, and above a note"};

/// The frame places its client area by script.
struct frame : host::frame_window {
    frame() : frame_window{{.width = 2400, .height = 1400, .title = "ufc_u_splitbar"}} {
        open.extend([this] {
            mdi_1().place(820, 0, workspace_width() - 820, workspace_height());
            for (auto* tall : std::initializer_list<host::control*>{&dw_menu, &ufc_bar})
                tall->set_height(workspace_height());
            ufc_bar.of_register(dw_menu, split_bar::left);
            ufc_bar.of_register(mdi_1(), split_bar::right);
        });
    }
    list dw_menu{*this, {.width = 800, .height = 1200}, "菜单", {"收银前台", "会员中心"}};
    ufc_u_splitbar ufc_bar{*this, {.x = 800, .width = 20, .height = 1200}};
};
const gallery::entry<gallery::opens<frame>> e2{"ufc_u_splitbar", "Beside the area in which the sheets of a frame lie"};

}  // namespace
