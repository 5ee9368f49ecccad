/*
 * Plays a cashier by clicking and typing in the program's windows, so that benchmarks can time
 * whole pieces of work. sign_in() ends with open_home_page(), which handles events until a text on
 * the frame has the expected ending, so a measured sign-in includes that wait.
 */
#include "benchmarks/cashier.h"

#include <QCoreApplication>

#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_2/login/w_login.h"

namespace cashier {

void open_home_page() {
    host::open<w_frame>();
    while (!host::the<w_navi>()->st_index_rq.text().endsWith("的营业数据")) QCoreApplication::processEvents();
}

void sign_in() {
    host::open<w_login>();
    host::run_posted();
    auto& login = *host::the<w_login>();
    user::click(login.sle_uid);
    user::type("13900000102");
    user::click(login.sle_pwd);
    user::type("123456");
    user::press(Qt::Key_Return);
    open_home_page();
}

tabpage_syjz& sale_page() {
    return desk::pages().tabpage_syjz;
}

void find_member(const host::control& box, const QString& text) {
    desk::type_into(box, text);
    user::press(Qt::Key_Return);
}

void scan(const QString& code) {
    user::type(code);
    user::press(Qt::Key_Return);
}

}  // namespace cashier
