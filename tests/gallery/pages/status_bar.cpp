#include "tests/gallery/gallery.h"
#include "zu_base/status_bar/uo_zub_statusbar.h"
#include "zu_base/status_bar/zu_w_master.h"

namespace {

struct statusbar : gallery::page {
    statusbar(host::container& parent, const host::design& placed) : page{parent, placed} {
        uo_1.of_addpanels({{.text = "三成", .widthtype = 1, .width = 0.3},
                           {.text = "张三", .widthtype = 1, .width = 0.3, .picturename = "users"},
                           {.text = "\"粗体\" ~ 居中", .font = {.alignment = 2, .textsize = 10, .bold = true}}});
        uo_1.clicked.extend([this](int panel) { say(QString{"clicked %1"}.arg(panel)); });
        uo_1.doubleclicked.extend([this](int panel) { say(QString{"doubleclicked %1"}.arg(panel)); });
    }
    uo_zub_statusbar uo_1{*this, {.y = 200}};
};
const gallery::entry<statusbar> e1{"uo_zub_statusbar", "Panels with texts and pictures"};

struct master : zu_w_master {
    master() : zu_w_master{{.title = "zu_w_master"}} {
        open.extend([this] {
            uo_status.of_addpanels({{.text = "就绪"},
                                    {.text = "张三", .width = 100, .picturename = "users", .pointer = "HyperLink!"},
                                    {.text = "打印机", .width = 100, .picturename = "print"},
                                    {.text = "2026-12-23", .width = 100}});
        });
        resize.extend([this] { uo_status.of_resize(); });
        cb_close.clicked.extend([this] { kdr_closeall(); });
    }
    host::command_button cb_close{*this, {.x = 90, .y = 80, .width = 400, .height = 112, .text = "关闭"}};
    uo_zub_statusbar uo_status{*this, {}};
};
const gallery::entry<gallery::opens<master>> e2{"zu_w_master", "Opens in the middle; its status bar follows its size"};

}  // namespace
