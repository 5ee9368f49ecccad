#pragma once

#include <functional>

#include "kerv_4/desk/w_index_syqt.h"
#include "tests/support/user.h"

/// The cashier's desk, its pages and dialogs, as a person works them.
namespace desk {

using user::type_into;

/// Opens the frame with the desk in it.
void open();
w_index_syqt::pages& pages();
/// Shows a page, unless it is shown.
template <class Page>
Page& turn_to(Page w_index_syqt::pages::* page) {
    auto& wanted = pages().*page;
    host::the<w_index_syqt>()->show_page(wanted);
    return wanted;
}

/// The middle of what a row of the list shows as `object`, in units of the list.
QPoint place_of(const host::data_window& list, long row, const QString& object);
void click_row(const host::data_window& list, long row, const QString& object);

/// Works in the dialog that the click on a button opens, and closes it by its button if it is still open afterwards.
template <class Dialog>
void work_in(const std::function<void()>& click, const std::function<void(Dialog&)>& work) {
    const auto then = user::in_next_window([&] {
        if (!host::the<Dialog>())
            return;
        work(*host::the<Dialog>());
        if (host::the<Dialog>())
            user::click(host::the<Dialog>()->cb_close);
    });
    click();
}

/// Credits an employee in a dialog of commissions: as the rules say, or with what is typed over it.
template <class Dialog>
void credit(const std::function<void()>& click, const QString& employee, const QString& amount = {}) {
    work_in<Dialog>(click, [&](Dialog& dialog) {
        click_row(dialog.dw_1, dialog.dw_1.find("username = '" + employee + "'", 1, dialog.dw_1.row_count()),
                  "username");
        if (!amount.isNull())
            type_into(dialog.em_tc_jine, amount);
        user::click(dialog.cb_1);
    });
}

}  // namespace desk
