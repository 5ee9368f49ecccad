/*
 * Signs an employee in and opens the main frame. The button and the Enter key all lead to
 * check_login(), which reads the employee by phone number and stops at the first check that fails,
 * with refuse() showing the reason. Only when all checks pass are gs_id set, the account
 * remembered or forgotten, and this window closed. The employee's data lies in globals that the
 * rest of the program reads.
 */
#include "kerv_2/login/w_login.h"

#include "host/system/registry.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv/password.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/business/f_today.h"
#include "zu_base/dbconn/f_condb.h"

/// What the preferences hold when no account is remembered.
static constexpr const char* no_account = "请输入账号";

// The tag of the placed control doubles as the hint in the box; without a tag the hint is empty.
w_login::entry::entry(host::container& parent, const host::design& placed, bool password)
    : uo_sle{parent,
             host::design{.width = 814, .height = 80, .text = "", .textsize = 10, .border = false}.with(placed),
             {.password = password, .plain = true, .hint = placed.tag.value_or("")},
             {.tooltiptype = tip_design::balloon}} {}

w_login::w_login()
    : window{{.width = 4087,
              .height = 2008,
              .windowtype = host::window_type::popup,
              .titlebar = false,
              .controlmenu = false,
              .minbox = false,
              .maxbox = false,
              .resizable = false,
              .center = true,
              .backcolor = host::white,
              .icon = "AppIcon!"}} {
    open.extend([this] {
        set_title("登录系统");
        // Starting from no_account makes a missing preference and a forgotten account look the
        // same: the box stays empty, the check box is off and the focus goes to the account.
        QString account = no_account;
        host::registry_get(preferences, "uid", account);
        const bool remembered = account != no_account;
        if (remembered)
            sle_uid.set_text(account);
        cbx_1.set_checked(remembered);
        (remembered ? sle_pwd : sle_uid).set_focus();
    });
    // The window has no title bar to drag, so a press on its surface moves it.
    mousedown.extend([this] { invo_drag.of_move(*this); });

    sle_uid.on_enter([this] {
        if (!sle_uid.text().isEmpty())
            host::press_tab();
    });
    sle_pwd.on_enter([this] { cb_login.clicked(); });
    cb_3.clicked.extend([this] { host::close(*this); });
    // While the focus is on the check box after a click, text still goes to an entry box, and Enter signs in.
    key.extend([this](int key, unsigned long) {
        // Text goes to the account box while that is empty, and to the password box once it holds
        // something.
        if (key != host::key_enter)
            return host::type_into(sle_uid.text().isEmpty() ? &sle_uid : &sle_pwd);
        cb_login.clicked();
        return true;
    });
    cb_login.clicked.extend([this] { check_login(); });
}

// With a null focus only the message appears, as when the database can't be read and no entry is
// to blame.
void w_login::refuse(const QString& text, host::edit* focus) {
    host::message_box(title(), text);
    if (focus)
        host::turn_to(*focus);
}

void w_login::check_login() {
    const QString account = sle_uid.text();
    if (account.isEmpty())
        return refuse("请输入用户ID !!!", &sle_uid);

    // The LEFT JOINs keep the employee's row when the company or the store no longer exists. Their
    // ids then arrive as null, and a later check can say which of the two is missing.
    QString deletetime;
    const bool found = sqlca.select_into(
        "SELECT e.id, c.id, s.id, e.role_id, e.username, e.password, e.deletetime, e.job_number, s.store_name "
        "FROM store.kt_employee e LEFT JOIN store.kt_company c ON c.id = e.company_id "
        "LEFT JOIN store.kt_store s ON s.id = e.store_id WHERE e.phone = ?",
        {account}, li_employee_id, li_company_id, li_store_id, li_role_id, gs_username, gs_userpass, deletetime,
        ls_job_number, ls_store_name);
    // Must come before the test of found, or a failed read would be reported as a wrong account or
    // password.
    if (!sqlca.connected() || sqlca.sqldbcode() != 0)
        return refuse(reading_fault(), nullptr);

    if (sle_pwd.text().isEmpty())
        return refuse("请录入密码 !!!", &sle_pwd);
    if (!deletetime.isEmpty())
        return refuse("您的账号已停用，不能登录系统 ...", &sle_uid);
    if (!found)
        return refuse("用户账号或密码错误!", &sle_uid);
    if (!is_password(sle_pwd.text(), gs_userpass))
        return refuse("用户账号或密码错误!!!", &sle_pwd);
    if (li_company_id.is_null() || li_store_id.is_null())
        return refuse(li_company_id.is_null() ? "您的账号所属的公司不存在，请联系管理员 ..."
                                              : "您的账号所属的门店不存在，请联系管理员 ...",
                      &sle_uid);

    // Set only here, after the last check, whereas the other globals are filled by the query
    // itself.
    gs_id = li_employee_id.to_text();
    // The employee may work even when the time of signing in cannot be noted.
    const QString today = f_today();
    sqlca.execute(
        "UPDATE store.kt_company c LEFT JOIN store.kt_store s ON s.id = ? SET c.last_login = ?, s.last_login = ? "
        "WHERE c.id = ?",
        {li_store_id, today, today, li_company_id});
    if (!sqlca.commit())
        sqlca.rollback();

    // Without the tick the placeholder overwrites an account saved earlier, so the next start
    // finds none to fill in.
    host::registry_set(preferences, "uid", cbx_1.checked() ? account : no_account);
    host::open<w_frame>();
    host::close(*this);
}
