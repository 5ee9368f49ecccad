/*
 * Works the sale page with the clicks and keys of a person, except that `add_line` calls the cart
 * directly; the page is looked up anew for each step.
 */
#include "tests/support/sale_page.h"

#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"

namespace sale_page {

tabpage_syjz& page() {
    return desk::pages().tabpage_syjz;
}

void serve(const QString& member) {
    if (member.isEmpty())
        return user::click(page().cbx_sk);
    user::enter(page().sle_member, member);
}

void use_scanner(bool on) {
    // The click toggles the box, so it is left alone when it already stands as wanted.
    if (page().cbx_1.checked() != on)
        user::click(page().cbx_1);
}

void enter_code(const QString& bar_code) {
    use_scanner(true);
    user::enter(page().sle_sp_find, bar_code);
}

void add_line(const goods& one, const host::decimal& price, int number) {
    // `add` brings one piece: a `number` of 3 needs two calls of `count_up`.
    page().dw_syjz_1.add(one, price);
    while (--number > 0) page().dw_syjz_1.count_up(one.id);
}

void click_line(long row, const QString& object) {
    desk::click_row(page().dw_syjz_1, row, object);
}

void commission(long row, const QString& employee, const QString& amount) {
    desk::credit<w_syqt_tc_sy>([&] { click_line(row, "p_ygtc"); }, employee, amount);
}

void at_checkout(const std::function<void()>& work) {
    desk::work_in<w_syqt_syjz>([] { user::click(page().cb_jz); }, [&](auto&) { work(); });
}

}  // namespace sale_page
