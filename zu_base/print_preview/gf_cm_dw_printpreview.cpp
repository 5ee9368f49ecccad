/*
 * Gives the host a new preview window for the list; the window itself turns away a null one.
 */
#include "zu_base/print_preview/gf_cm_dw_printpreview.h"

#include "zu_base/print_preview/w_cm_dw_print_preview_popup.h"

void gf_cm_dw_printpreview(const host::ref<host::data_window>& adw_data) {
    host::open_window(std::make_unique<w_cm_dw_print_preview_popup>(adw_data), typeid(w_cm_dw_print_preview_popup),
                      false);
}
