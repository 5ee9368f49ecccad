#include "kerv_4/reminders/f_w_visible.h"

#include "kerv_1/frame/w_navi.h"

static void show_home_page(bool on) {
    const auto sheet = host::the<w_navi>();
    if (!sheet)
        return;
    for (host::control* control : std::initializer_list<host::control*>{
             &sheet->gb_index_01, &sheet->gb_index_02, &sheet->gb_index_03, &sheet->dw_index_01, &sheet->dw_index_02,
             &sheet->dw_index_03, &sheet->st_index_rq, &sheet->cb_find, &sheet->uo_index_rq})
        control->set_visible(on);
    // It covers the items, which the keyboard can't see either.
    sheet->dw_function.set_enabled(!on);
}

void f_w_visible() {
    show_home_page(true);
}
void f_w_false() {
    show_home_page(false);
}
