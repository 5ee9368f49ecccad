/*
 * Shows the flat buttons, text boxes and labels, a tree of named items, an icon for the
 * notification area, the printer list and the setting of the clock. The controls are members made
 * from a design, and constructors then give them pictures, texts and handlers. Trials call methods
 * directly, so states that normally follow the mouse can be brought about by a button. What
 * handlers hear is passed to the page's say.
 */
#include "host/object/known_class.h"
#include "host/object/message.h"
#include "host/value/text.h"
#include "tests/gallery/gallery.h"
#include "zu_base/flat_and_plain_controls/u_st.h"
#include "zu_base/flat_and_plain_controls/uo_flat_btn.h"
#include "zu_base/flat_and_plain_controls/uo_flat_picbtn.h"
#include "zu_base/flat_and_plain_controls/uo_flat_textbox.h"
#include "zu_base/flat_and_plain_controls/uo_label.h"
#include "zu_base/flat_and_plain_controls/uo_navigate_treeview.h"
#include "zu_base/flat_and_plain_controls/uo_printer.h"
#include "zu_base/flat_and_plain_controls/uo_settime.h"
#include "zu_base/flat_and_plain_controls/uo_systray2.h"

namespace {

struct flat_btn : gallery::page {
    using page::page;
    uo_flat_btn uo_1{*this, {.x = 90, .y = 200, .tag = "确定(&O)"}};
    uo_flat_btn uo_2{*this, {.x = 480, .y = 200, .tag = "取消"}};
    uo_flat_btn uo_3{*this, {.x = 870, .y = 200, .tag = "停用", .enabled = false}};
    // This trial and the next two call the state methods of uo_2 directly, so its looks can be
    // held still and compared with uo_1, which follows the mouse.
    gallery::trial down{*this, "取消 wf_buttondown", [this] { uo_2.wf_buttondown(); }};
    gallery::trial up{*this, "取消 wf_buttonup", [this] { uo_2.wf_buttonup(); }};
    gallery::trial flat{*this, "取消 wf_buttonflat", [this] { uo_2.wf_buttonflat(); }};
};
const gallery::entry<flat_btn> e1{"uo_flat_btn", "Rests flat, rises under the mouse and with the focus"};

struct flat_picbtn : gallery::page {
    flat_picbtn(host::container& parent, const host::design& placed) : page{parent, placed} {
        // The buttons are declared further down, but members are built before the constructor's
        // body runs, so they can be set up here.
        uo_1.prop = "member";
        uo_1.of_picture("print");
        uo_1.of_focuspicture("save");
        uo_2.of_picture("print");
        // The event has no arguments; what was clicked comes in the shared message, so it is read
        // inside the handler, before another event can replace it.
        ue_flatbtn_clicked.extend([this] { say("ue_flatbtn_clicked: " + host::message().long_text); });
    }
    host::event<> ue_flatbtn_clicked{*this, "ue_flatbtn_clicked"};
    uo_flat_picbtn uo_1{*this, {.x = 90, .y = 80, .tag = "会员"}};
    uo_flat_picbtn uo_2{*this, {.x = 590, .y = 80, .tag = "停用", .enabled = false}};
};
const gallery::entry<flat_picbtn> e2{"uo_flat_picbtn", "A picture over a caption; the page hears of the click"};

struct flat_textbox : gallery::page {
    using page::page;
    uo_flat_textbox uo_1{*this, {.x = 90, .y = 80, .tag = "会员姓名"}};
    uo_flat_textbox uo_2{*this, {.x = 90, .y = 220, .tag = "停用", .enabled = false}};
};
const gallery::entry<flat_textbox> e3{"uo_flat_textbox", "Its edge deepens under the mouse and with the focus"};

struct label : gallery::page {
    label(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_2.text_shadown = true;
        uo_2.labeltextshadowcolor = host::rgb(160, 160, 160);
        uo_3.text_raised = uo_3.text_bold = true;
        uo_4.text_lowered = true;
        uo_5.labelfontname = "Noto Serif CJK SC";
        // uo_1 is left out, here and above, so that it shows the defaults beside the four changed
        // labels.
        for (auto* one : {&uo_2, &uo_3, &uo_4, &uo_5}) one->labeltextsize = 14;
        // C++ gives the quote and the tilde no special meaning, so both reach labeltext as they
        // stand, although PowerScript treats them as marks in a string.
        uo_2.labeltext = "阴影'~";
        uo_3.labeltext = "凸起";
        uo_4.labeltext = "凹下";
        uo_5.labeltext = "宋体";
    }
    uo_label uo_1{*this, {.x = 90, .y = 80}};
    uo_label uo_2{*this, {.x = 90, .y = 220}};
    uo_label uo_3{*this, {.x = 90, .y = 360}};
    uo_label uo_4{*this, {.x = 90, .y = 500}};
    uo_label uo_5{*this, {.x = 90, .y = 640}};
};
const gallery::entry<label> e4{"uo_label", "Plain, with a shadow, raised, lowered, in another face"};

struct navigate_treeview : gallery::page {
    navigate_treeview(host::container& parent, const host::design& placed) : page{parent, placed} {
        constructor.extend([this] {
            // The last two arguments are the caption and the picture; the names before them are
            // the path. "desk", "sale" is an item under desk, and "desk", "cards", "deduct" lies
            // one level deeper. Neither desk nor cards is added by a call of its own.
            uo_1.of_additem("desk", "sale", "收银记账", "Update5!");
            uo_1.of_additem("desk", "cards", "deduct", "次卡扣除", "Update5!");
            uo_1.of_additem("members", "会员中心", "Update5!");
            // Comes last, when the items to be unfolded are there.
            uo_1.of_expand();
        });
        uo_1.itemclicked.extend([this](const QString& name, const QString& label) { say(name + ", " + label); });
    }
    uo_navigate_treeview uo_1{*this, {.x = 90, .y = 80}};
};
const gallery::entry<navigate_treeview> e5{"uo_navigate_treeview", "Named items; missing parents are made on the way"};

struct m_tray : host::menu_item {
    host::menu_item m_open{*this, "打开"}, m_exit{*this, "退出"};
};
// Makes the menu class known under a text, the same one that `tray` gives to of_setmenu; the two
// spellings have to agree.
const host::known_class<m_tray> known{"m_tray"};

/// Shows its menu where the right button is released.
struct tray : uo_systray2 {
    tray(host::container& parent, const host::design& placed) : uo_systray2{parent, placed} {
        of_setmenu("m_tray");
        // The menu opens at the place that the event reports, within the window that holds the
        // page. Without a menu in ipopmenu the click does nothing.
        tray_rbuttonup.extend([this](long x, long y) {
            if (ipopmenu)
                host::pop_menu(*ipopmenu, holder(), static_cast<int>(x), static_cast<int>(y));
        });
    }
};

struct systray : gallery::page {
    systray(host::container& parent, const host::design& placed) : page{parent, placed} { uo_1.tip = "会员收银"; }
    tray uo_1{*this, {}};
    // The text is fixed: it appears once of_show has returned and does not tell whether an icon is
    // to be seen.
    gallery::trial show{*this, "of_show", [this] {
                            uo_1.of_show();
                            return QString{"shown, where there is a notification area"};
                        }};
    // Calls the handler as if the icon had been clicked, so the way through tray_rbuttonup to the
    // menu can be tried without an icon.
    gallery::trial press{*this, "right button", [this] {
                             uo_1.tray_event_handler(100, 517);
                             return QString{"a menu"};
                         }};
    // Takes the same way with a code for which there is no event. The answer is again a constant,
    // not something read back from the control.
    gallery::trial middle{*this, "middle button", [this] {
                              uo_1.tray_event_handler(100, 519);
                              return QString{"a message: there is no event for it"};
                          }};
};
const gallery::entry<systray> e7{"uo_systray2", "An icon in the notification area; the page hears of the mouse on it"};

// Another page has a struct of this name in its own source; the unnamed namespaces keep the two
// apart, as they do for the entries e1, e2 and so on.
struct printer : gallery::page {
    using page::page;
    uo_printer uo_1{*this, {.x = 90, .y = 200}};
    gallery::trial folder{*this, "uf_getwindowsdirectory", [this] { return uo_1.uf_getwindowsdirectory(); }};
};
const gallery::entry<printer> e8{"uo_printer", "The installed printers; the default one is shown"};

struct settime : gallery::page {
    using page::page;
    uo_settime clock;
    // Passes the present time, so a successful call leaves the clock practically where it was, and
    // the number shown is the return code.
    gallery::trial t1{*this, "of_settime: now", [this] { return QString::number(clock.of_settime(host::now())); }};
};
const gallery::entry<settime> e9{"uo_settime", "Sets the computer's clock, where the user may"};

struct raised_bar : gallery::page {
    using page::page;
    u_st st_1{*this, {.x = 90, .y = 80, .width = 1200, .height = 32}};
};
const gallery::entry<raised_bar> e6{"u_st", "A plain raised bar"};

}  // namespace
