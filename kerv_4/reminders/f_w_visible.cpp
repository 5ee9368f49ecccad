/*
 * Shows or hides the home page through w_navi, and does nothing when there is no such sheet.
 */
#include "kerv_4/reminders/f_w_visible.h"

#include "kerv_1/frame/w_navi.h"

static void show_home_page(bool on) {
    if (const auto sheet = host::the<w_navi>())
        sheet->show_home_page(on);
}

void f_w_visible() {
    show_home_page(true);
}
void f_w_false() {
    show_home_page(false);
}
