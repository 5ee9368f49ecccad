#include "tests/support/sale_page.h"

#include "kerv_1/frame/w_frame.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/user.h"

namespace sale_page {

/// Works in the dialog that the click opens, and closes it by its button if the work has not.
template <class Dialog>
static void work_in(const std::function<void()>& work, const std::function<void()>& click) {
    host::run_later([&] {
        if (!host::the<Dialog>())
            return;
        work();
        if (host::the<Dialog>())
            user::click(host::the<Dialog>()->cb_close);
    });
    click();
}

/// A place in a row of a list.
static void click_row(const host::data_window& list, long row, int x) {
    const auto height = [&](const char* band) {
        return list.property(QString{"datawindow.%1.height"}.arg(band)).toInt();
    };
    user::click(list, x, height("header") + height("detail") * (2 * row - 1) / 2);
}

void open() {
    host::open<w_frame>();
    host::open_sheet<w_index_syqt>();
    host::run_posted();
}

tabpage_syjz& page() {
    return host::the<w_index_syqt>()->tab_1.tabpage_syjz;
}

void serve(const QString& member) {
    if (member.isEmpty())
        return user::click(page().cbx_sk);
    type_into(page().sle_member, member);
    user::press(Qt::Key_Return);
}

void use_scanner(bool on) {
    if (page().cbx_1.checked() != on)
        user::click(page().cbx_1);
}

void scan(const QString& bar_code) {
    use_scanner(true);
    type_into(page().sle_sp_find, bar_code);
    user::press(Qt::Key_Return);
}

void type_into(const host::control& box, const QString& text) {
    user::click(box);
    user::press(Qt::Key_A, Qt::ControlModifier);
    user::type(text);
}

void click_line(long row, const QString& object) {
    auto& cart = page().dw_syjz_1;
    click_row(cart, row, cart.property(object + ".x").toInt() + 30);
}

void commission(long row, const QString& employee, const QString& amount) {
    const auto choose = [&] {
        auto& dialog = *host::the<w_syqt_tc_sy>();
        click_row(dialog.dw_1, dialog.dw_1.find("username = '" + employee + "'", 1, dialog.dw_1.row_count()), 100);
        if (!amount.isNull())
            type_into(dialog.em_tc_jine, amount);
        user::click(dialog.cb_1);
    };
    work_in<w_syqt_tc_sy>(choose, [&] { click_line(row, "p_ygtc"); });
}

void at_checkout(const std::function<void()>& work) {
    work_in<w_syqt_syjz>(work, [] { user::click(page().cb_jz); });
}

}  // namespace sale_page
