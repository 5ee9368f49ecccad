/*
 * Opens what the system items of the module menu stand for, after asking may_use() for the user's
 * right; a reminder's list opens without that question.
 */
#include "kerv_1/module_menu/open_page.h"

#include "host/system/settings.h"
#include "host/window/application.h"
#include "kerv/f_menu.h"
#include "kerv/globals.h"
#include "kerv_1/rights/w_user.h"
#include "kerv_1/rights/w_user_qxgl.h"
#include "kerv_2/login/w_pwd.h"
#include "kerv_4/reminders/w_xiaoxi_tx.h"

// The answer of f_menu() is read from the global ls_menu_mess, where "0" means no right. With
// ask_super_user the configured super user passes as well, and an empty setting matches nobody. A
// refusal tells a failed read apart from a missing right.
static bool may_use(const host::menu_item& item, bool ask_super_user) {
    f_menu(item.text);
    const QString& super_user = host::installation().super_user;
    if (ls_menu_mess != "0" || (ask_super_user && !super_user.isEmpty() && gs_id == super_user))
        return true;
    host::message_box("提示：", sqlca.read_failed() ? "权限资料读取失败，请稍后重试 ..." : "您不够权限操作 ...");
    return false;
}

void open_users(const host::menu_item& item) {
    if (may_use(item, true))
        open_page<w_user>(item);
}

void open_rights(const host::menu_item& item) {
    if (may_use(item, true))
        open_page<w_user_qxgl>(item);
}

void open_password(const host::menu_item& item) {
    if (may_use(item, false))
        host::open<w_pwd>();
}

void open_reminder(const QString& name) {
    host::open<w_xiaoxi_tx>(name);
}
