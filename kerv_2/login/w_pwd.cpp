#include "kerv_2/login/w_pwd.h"

#include "host/database/operation.h"
#include "host/window/application.h"
#include "kerv/globals.h"

w_pwd::w_pwd()
    : w_autosize_other{{.width = 1509,
                        .height = 708,
                        .title = "口令更改",
                        .tag = "口令更改",
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}} {
    open.extend([this] { sle_1.set_focus(); });
    cb_1.clicked.extend([this] { save(); });
    cb_2.clicked.extend([this] { host::close(*this); });
}

void w_pwd::save() {
    QString stored = "";
    // An operator without a row has no password to change.
    const bool found =
        sqlca.select_into("SELECT COALESCE(u_password, '') FROM store.t_user WHERE u_id = ?", {gs_id}, stored);
    if (sqlca.read_failed())
        return void(host::message_box("警告", "原密码读取失败，请稍后重试 ...", host::icon::stop_sign));
    if (!found || sle_1.text() != stored) {
        host::message_box("警告", "原密码错误!", host::icon::stop_sign);
        return host::turn_to(sle_1);
    }
    if (sle_2.text().isEmpty()) {
        host::message_box("提示", "请录入新密码 ！");
        return host::turn_to(sle_2);
    }
    if (sle_3.text() != sle_2.text()) {
        host::message_box("提示", "两次输入的密码不一致，请重输！");
        return host::turn_to(sle_3);
    }
    host::operation changed{sqlca, sqlca2};
    changed.set_title("警告");
    changed.step("密码更改出现错误，请重新登陆后重试！", [&] {
        return sqlca.execute("UPDATE store.t_user SET u_password = ? WHERE u_id = ?", {sle_3.text(), gs_id});
    });
    if (!changed.finish())
        return;
    host::message_box("提示", "密码已更改！");
    host::close(*this);
}
