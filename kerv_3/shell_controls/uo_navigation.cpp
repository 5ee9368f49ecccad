#include "kerv_3/shell_controls/uo_navigation.h"

#include "host/system/process.h"
#include "host/system/settings.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_4/reminders/f_w_visible.h"
#include "kerv_4/reminders/m_index_pf.h"

static const host::design link_design{.y = 288,
                                      .width = 402,
                                      .height = 64,
                                      .textsize = 9,
                                      .underline = false,
                                      .textcolor = host::white,
                                      .alignment = host::align::center,
                                      .pointer = "HyperLink!"};

uo_navigation::caption::caption(host::container& parent, const host::design& placed)
    : static_text{parent, link_design.with(placed)} {}

uo_navigation::separator::separator(host::container& parent, const host::design& placed)
    : caption{parent, host::design{.width = 73, .text = "|", .enabled = false, .pointer = "Arrow!"}.with(placed)} {}

uo_navigation::web_link::web_link(host::container& parent, const host::design& placed)
    : static_hyperlink{parent, link_design.with(placed)} {}

uo_navigation::uo_navigation(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 4471, .height = 384}.with(placed)} {
    constructor.extend([this] {
        il_backcolor = host::rgb(110, 123, 139);
        of_setbackcolor(il_backcolor);
        of_setsystitle(is_systitle, is_systitle_e);
        of_setrevname(is_sysrevname);
        of_setcopyrights(is_copyrights);
        st_systitle.set_text(ls_store_name);
        shl_home.set_url(host::installation().home_page_address);
        st_about.set_url(host::installation().tutorial_address);
    });
    resize.extend([this] {
        st_systitle.set_width(width() - 2 * st_systitle.x());
        st_revname.set_x(width() - st_revname.width());
        shl_copyrights.set_x(st_revname.x() - shl_copyrights.width());
        st_close.set_x(width() - st_close.width() - 100);
        st_separate_4.set_x(st_close.x() - st_separate_4.width());
        st_closeall.set_x(st_separate_4.x() - st_closeall.width());
    });

    const auto tell_missing = [](const QString& address, const QString& page) {
        if (address.isEmpty())
            host::message_box("提示：", "本店尚未设置" + page + "的网址 ...");
    };
    shl_home.clicked.extend([tell_missing] {
        f_w_visible();
        tell_missing(host::installation().home_page_address, "Corvane官网");
    });
    st_about.clicked.extend([tell_missing] { tell_missing(host::installation().tutorial_address, "软件教程"); });
    st_help.clicked.extend([this] { choose_skin(); });
    st_update.clicked.extend([this] { upgrade(); });
    st_exit.clicked.extend([] { host::close(host::the<w_frame>()); });
    st_closeall.clicked.extend([] { host::the<w_taskbar>()->of_closeallsheets(); });
    st_close.clicked.extend([this] { close_page(); });
}

void uo_navigation::of_setbackcolor(host::colour al_backcolor) {
    set_backcolor(al_backcolor);
    for (auto* control : controls()) control->set_backcolor(al_backcolor);
}

void uo_navigation::of_setsystitle(const QString& as_systitle, const QString&) {
    st_systitle.set_text(as_systitle);
}

void uo_navigation::close_page() {
    const auto sheet = host::the<w_frame>()->active_sheet();
    if (sheet && sheet->title() != w_taskbar_sheet::home_title)
        host::close(sheet);
}

void uo_navigation::choose_skin() {
    m_index_pf skins{[] { host::the<w_frame>()->show_skin(); }};
    // Under the bar, below the pointer.
    host::pop_menu(skins, *host::the<w_frame>(), st_help.pointer_x() + 600, st_help.pointer_y() + 350);
}

void uo_navigation::upgrade() {
    if (host::message_box("升级提示：", "是否确定在线升级 ...", host::icon::exclamation, host::buttons::ok_cancel, 2) !=
            1 ||
        !host::may_close(*host::the<w_frame>()))
        return;
    if (host::run(host::installation().upgrade_command))
        host::halt();
    host::message_box("升级提示：", "升级程序未能启动，请继续使用当前版本 ...", host::icon::exclamation);
}
