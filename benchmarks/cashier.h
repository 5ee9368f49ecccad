#pragma once

#include "tests/support/desk.h"

/// The work of a cashier, for the tables about the connection to the server.
namespace cashier {

void sign_in();
/// Opens the frame with the home page, until its figures are there.
void open_home_page();
tabpage_syjz& sale_page();
/// Types into a search box, then Enter.
void find_member(const host::control& box, const QString& text);
void scan(const QString& code);

template <class Dialog>
void pay_in_cash(const host::control& button) {
    desk::work_in<Dialog>([&] { user::click(button); },
                          [](auto& dialog) {
                              user::click(dialog.rb_xj);
                              user::press(Qt::Key_Return);
                          });
}

}  // namespace cashier
