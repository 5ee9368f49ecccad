/*
 * Builds the main window and keeps its status bar current while the program runs. The open event
 * fills the bar, loads the company's settings, opens the home sheet and then colours it. After
 * that the timer renews the date and checks both databases, and the outcome sets the pace of the
 * next check.
 */
#include "kerv_1/frame/w_frame.h"

#include "host/system/registry.h"
#include "host/system/settings.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/reminders/f_config.h"
#include "kerv_4/reminders/f_index_pf.h"
#include "kerv_4/reminders/f_w_visible.h"
#include "kerv_4/settlement/f_print_title.h"
#include "zu_base/dbconn/f_condb.h"

w_frame::w_frame() : w_taskbar_frame{{.width = 5586, .height = 2860, .title = "Corvane云店", .resizable = false}} {
    const auto& texts = host::installation();
    uo_navibar.is_systitle = texts.system_title;
    uo_navibar.is_systitle_e = texts.system_title_english;
    uo_navibar.is_sysrevname = texts.edition_caption;
    uo_navibar.is_copyrights = texts.rights_caption;

    open.extend([this] {
        uo_status.of_setparts({250, 400, 600, 850, -1});
        uo_status.of_settext(0, "欢迎使用   " + ls_rjmc);
        uo_status.of_settext(1, "当前用户: " + gs_username);
        show_connected(true);
        // sqlca outlives this window, so the callback holds a ref and tests it instead of keeping
        // a bare this.
        sqlca.when_line_changes([frame = host::ref{*this}](bool connected) {
            if (frame)
                frame->show_connected(connected);
        });
        show_date();
        uo_status.of_settext(4, "V1.0");

        f_config(li_company_id);
        f_print_title();
        // The next line and show_skin use the home sheet without a null test, so it has to be open
        // first.
        host::open_sheet<w_navi>();
        host::the<w_navi>()->dw_module.modify("DataWindow.Color = 15263976");
        f_w_visible();
        show_skin();
        host::registry_get(preferences, "SetMask", ls_setmask);
    });
    timer.extend([this] {
        show_date();
        keep_alive();
    });
}

void w_frame::show_skin() {
    const auto colour = f_index_pf();
    if (!colour)
        return;
    uo_navibar.of_setbackcolor(*colour);
    for (const char* text : {"name_1", "name_2", "note_1", "note_2"})
        host::the<w_navi>()->dw_function.set_property(QString{text} + ".color", *colour);
}

void w_frame::show_date() {
    uo_status.of_settext(3, "当前日期: " + host::format(host::today(), u"yyyy年mm月dd日"));
}

void w_frame::show_connected(bool connected) {
    uo_status.of_settext(2, connected ? "已连接云服务" : "云服务已断网，重新连接中...");
    // While offline it is checked more often, to show soon that the server is back.
    set_timer(connected ? 120 : 20);
}

void w_frame::keep_alive() {
    // Connecting again would undo what an operation has written so far.
    if (sqlca.work_pending() || sqlca2.work_pending())
        return;
    QString id;
    // Both databases must return a row; the id itself is not used, and when the first SELECT fails
    // the second is not sent.
    const bool found = sqlca.select_into("SELECT id FROM store.t_connect", {}, id) &&
                       sqlca2.select_into("SELECT id FROM store2.t_connect", {}, id);
    // Without a connection the SELECTs have already tried to connect again.
    if (!found && sqlca.connected())
        f_connectagain();
    show_connected(found);
}

void w_frame::wf_setmenu(host::menu_item& menu_id) {
    for (auto* item : menu_id.items()) {
        for (long row = 1; row <= ds_menu.row_count(); ++row)
            if (ds_menu.item_text(row, u"item_text") == item->text) {
                // The first matching row decides, and anything but "1" disables: with rows "0" and
                // "1" in this order for one text, the item ends up disabled. Its subitems are
                // visited all the same.
                item->enabled = ds_menu.item_text(row, u"abled") == "1";
                break;
            }
        wf_setmenu(*item);
    }
}
