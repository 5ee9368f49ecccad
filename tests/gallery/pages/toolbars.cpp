#include "tests/gallery/gallery.h"
#include "zu_base/toolbars/u_toolbar.h"
#include "zu_base/toolbars/uo_toolbar.h"
#include "zu_base/toolbars/uo_toolbar_icon.h"

namespace {

struct tool : host::menu_item {
    struct values {
        QString toolbartext, toolbarpicture, tag = "";
        int toolbarspace = 0, toolbarorder = 0;
        bool enabled = true, checked = false;
    };
    tool(host::menu_item& parent, const values& own) : menu_item{parent, own.toolbartext} {
        toolbartext = own.toolbartext;
        toolbarpicture = own.toolbarpicture;
        microhelp = own.toolbartext + "：提示";
        tag = own.tag;
        toolbarspace = own.toolbarspace;
        toolbarorder = own.toolbarorder;
        enabled = own.enabled;
        checked = own.checked;
    }
};

struct m_tools : host::menu_item {
    host::menu_item m_file{*this, "文件"};
    tool m_save{m_file, {.toolbartext = "保存", .toolbarpicture = "save", .toolbarorder = 2}};
    tool m_print{m_file, {.toolbartext = "打印", .toolbarpicture = "print", .toolbarorder = 1, .enabled = false}};
    tool m_members{m_file, {.toolbartext = "会员", .toolbarpicture = "users", .toolbarspace = 1, .toolbarorder = 3}};
    host::menu_item m_new{m_members, "新会员"};
    host::menu_item m_all{m_members, "全部会员"};
    host::menu_item m_view{*this, "查看"};
    tool m_grid{m_view,
                {.toolbartext = "表格",
                 .toolbarpicture = "grandline",
                 .tag = "checked",
                 .toolbarspace = 1,
                 .toolbarorder = 4,
                 .checked = true}};
    tool m_day{m_view, {.toolbartext = "按日", .toolbarpicture = "birthday", .tag = "radiogroup1", .toolbarorder = 5}};
    tool m_month{m_view,
                 {.toolbartext = "按月查找",
                  .toolbarpicture = "find",
                  .tag = "radiogroup1",
                  .toolbarorder = 6,
                  .checked = true}};

    template <class F>
    void each(const F& report) {
        for (auto* list : items())
            for (auto* item : list->items()) {
                item->clicked.extend([item, report] { report(item->text); });
                for (auto* below : item->items()) below->clicked.extend([below, report] { report(below->text); });
            }
    }
};

struct toolbar : gallery::page {
    toolbar(host::container& parent, const host::design& placed) : page{parent, placed} {
        menu.each([this](const QString& item) { say(item); });
        uo_below.textalign = "Bottom";
        uo_plain.textalign = "None";
        uo_plain.of_setbuttonsize(24);
        for (auto* bar : {&uo_beside, &uo_below, &uo_plain}) bar->of_readmenu(menu);
    }
    m_tools menu;
    uo_toolbar uo_beside{*this, {.y = 80, .width = 3000}};
    uo_toolbar uo_below{*this, {.y = 360, .width = 3000}};
    uo_toolbar uo_plain{*this, {.y = 720, .width = 3000}};
};
const gallery::entry<toolbar> e1{"uo_toolbar", "Made from a menu: captions beside, below, and none"};

struct toolbar_button : gallery::page {
    toolbar_button(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_1.picture_name = uo_2.picture_name = uo_3.picture_name = "save";
        uo_2.buttontype = "Checked";
        uo_1.clicked.extend([this] { say("clicked"); });
        uo_2.clicked.extend([this] { say(uo_2.checked ? "checked" : "unchecked"); });
    }
    uo_toolbar_button uo_1{*this, {.x = 90, .y = 200, .tag = "保存", .backcolor = host::button_face}};
    uo_toolbar_button uo_2{*this, {.x = 490, .y = 200, .tag = "切换", .backcolor = host::button_face}};
    uo_toolbar_button uo_3{*this,
                           {.x = 890, .y = 200, .tag = "停用", .enabled = false, .backcolor = host::button_face}};
    gallery::trial down{*this, "保存 of_drawbutton Down", [this] { uo_1.of_drawbutton("Down"); }};
    gallery::trial flat{*this, "保存 of_drawbutton Flat", [this] { uo_1.of_drawbutton("Flat"); }};
};
const gallery::entry<toolbar_button> e2{"uo_toolbar_button", "Plain, staying down, disabled"};

struct w_tools : host::window {
    w_tools() : window{{.width = 2200, .height = 900, .title = "u_toolbar", .backcolor = host::button_face}} {
        menuid = menu;
        cb_hide.clicked.extend([this] { uo_tools.of_menusetvisible(menu.m_members, !menu.m_members.visible); });
        cb_check.clicked.extend([this] { uo_tools.of_menusetchecked(menu.m_save, !menu.m_save.checked); });
        cb_enable.clicked.extend([this] { uo_tools.of_menusetenabled(menu.m_print, !menu.m_print.enabled); });
    }
    m_tools menu;
    host::command_button cb_hide{*this, {.x = 90, .y = 300, .width = 400, .height = 112, .text = "会员 visible"}};
    host::command_button cb_check{*this, {.x = 520, .y = 300, .width = 400, .height = 112, .text = "保存 checked"}};
    host::command_button cb_enable{*this, {.x = 950, .y = 300, .width = 400, .height = 112, .text = "打印 enabled"}};
    u_toolbar uo_tools{*this, {}};
};
const gallery::entry<gallery::opens<w_tools>> e3{"u_toolbar",
                                                 "Made from the menu of its window, in an order of its own"};

struct toolbar_icon : gallery::page {
    toolbar_icon(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_1.of_loadicon("Update5!");
        uo_2.of_loadicon("pic\\Save.ico");
        uo_2.ib_enabled = false;
    }
    uo_toolbar_icon uo_1{*this, {.x = 90, .y = 200}};
    uo_toolbar_icon uo_2{*this, {.x = 210, .y = 200}};
    host::user_object uo_other{*this, {.x = 400, .y = 200, .width = 600, .height = 400, .backcolor = host::white}};
    gallery::trial move{*this, "of_setparent", [this] { uo_1.of_setparent(uo_other); }};
    gallery::trial close{*this, "close_user_object", [this] { close_user_object(uo_other); }};
};
const gallery::entry<toolbar_icon> e4{"uo_toolbar_icon",
                                      "A built-in picture that goes to another control, and a grey one from a file"};

struct tooltips : gallery::page {
    tooltips(host::container& parent, const host::design& placed) : page{parent, placed} {
        tips.addtool(st_1, "在鼠标旁边的提示", 0);
        tips.addtool(st_2, "在中间下面的提示", nvo_tooltips::ttf_centertip);
        kept = tips.addtool(st_3, "一直显示的提示", nvo_tooltips::ttf_track);
        tips.addtool(st_4, "整个控件的提示", 0);
        const int right = tips.addtool(st_4, "右半边的提示", 0);
        tips.updatetiprect(st_4, right, host::x_to_pixels(450), 0, host::x_to_pixels(900), host::y_to_pixels(96));
    }
    nvo_tooltips tips;
    int kept = 0;
    host::static_text st_1{*this, {.x = 90, .y = 200, .width = 900, .height = 96, .text = "鼠标", .border = true}};
    host::static_text st_2{*this, {.x = 90, .y = 400, .width = 900, .height = 96, .text = "中间", .border = true}};
    host::static_text st_3{*this, {.x = 90, .y = 600, .width = 900, .height = 96, .text = "按钮", .border = true}};
    host::static_text st_4{*this, {.x = 90, .y = 800, .width = 900, .height = 96, .text = "左｜右", .border = true}};
    gallery::trial on{*this, "settrack true", [this] { tips.settrack(st_3, kept, true); }};
    gallery::trial off{*this, "settrack false", [this] { tips.settrack(st_3, kept, false); }};
};
const gallery::entry<tooltips> e5{"nvo_tooltips", "Tips of three kinds"};

}  // namespace
