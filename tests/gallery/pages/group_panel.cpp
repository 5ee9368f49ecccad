/*
 * Shows a panel of button groups as a whole, and then its header and buttons standing alone. The
 * panel is filled in the constructor event: groups first, buttons into the group that was
 * returned, and one of_draw at the end. Clicks come back as the names of the group and the entry.
 */
#include "tests/gallery/gallery.h"
#include "zu_base/group_panel/uo_qq_pb.h"

namespace {

struct bar : gallery::page {
    bar(host::container& parent, const host::design& placed) : page{parent, placed} {
        constructor.extend([this] {
            // of_addgroup returns the group by reference. Each reference is finished with before
            // the next group is added, so nothing relies on it staying valid while the panel
            // grows.
            auto& desk = uo_1.of_addgroup("desk", "收银");
            // The same text serves as name and caption, so ue_button_clicked reports the caption
            // for these entries but "find" or "birthday" for those of the next group.
            for (const char* name : {"收银记账", "次卡扣除", "会员充值", "挂单", "交接班", "打印"})
                desk.of_addbutton(name, name, "print");
            auto& members = uo_1.of_addgroup("members", "会员");
            members.of_addbutton("find", "查找会员", "find");
            members.of_addbutton("birthday", "打印名单", "print", "save");
            uo_1.of_addgroup("stock", "库存").of_addbutton("stock", "盘点", "find");
            uo_1.of_draw();
        });
        uo_1.ue_button_clicked.extend(
            [this](const QString& group, const QString& entry) { say(group + ", " + entry); });
    }
    uo_qq_pb uo_1{*this, {.x = 90, .y = 200, .width = 700}};
    gallery::trial members{*this, "of_showpanel members", [this] { uo_1.of_showpanel("members"); }};
    gallery::trial desk{*this, "of_movedown desk", [this] { uo_1.of_movedown("desk"); }};
};
const gallery::entry<bar> e1{"uo_qq_pb", "Groups of buttons, one of them open"};

struct parts : gallery::page {
    parts(host::container& parent, const host::design& placed) : page{parent, placed} {
        for (auto* button : {&uo_2, &uo_3}) button->of_picture("print");
    }
    uo_qq_header uo_1{*this, {.x = 90, .y = 200, .tag = "收银"}};
    uo_qq_button uo_2{*this, {.x = 90, .y = 340, .tag = "打印"}};
    uo_qq_button uo_3{*this, {.x = 590, .y = 340, .tag = "停用", .enabled = false}};
    gallery::trial marked{*this, "打印 of_showln2", [this] { uo_2.of_showln2(true); }};
    gallery::trial up{*this, "收银 wf_buttonup", [this] { uo_1.wf_buttonup(); }};
    gallery::trial flat{*this, "收银 wf_buttonflat", [this] { uo_1.wf_buttonflat(); }};
};
const gallery::entry<parts> e2{"uo_qq_button", "A title and entries by themselves"};

}  // namespace
