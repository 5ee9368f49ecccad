#include "kerv_3/shell_controls/cv_taskbar_button.h"

#include "kerv_2/login/w_taskbar.h"
#include "kerv_3/shell_controls/nvo_color.h"

cv_taskbar_button::cv_taskbar_button(host::container& parent, const host::design& placed)
    : static_text{parent, host::design{.width = 457,
                                       .height = 88,
                                       .text = "none",
                                       .textsize = 9,
                                       .weight = 400,
                                       .textcolor = host::window_text,
                                       .backcolor = nvo_color::button_face,
                                       .alignment = host::align::center,
                                       .border = true,
                                       .borderstyle = host::border_style::raised}
                              .with(placed)} {
    getfocus.extend([this] { iw_taskbar->of_activatesheet(il_sheetid); });
    doubleclicked.extend([this] { iw_taskbar->of_closesheet(il_sheetid); });
}

void cv_taskbar_button::of_settaskbar(w_taskbar& aw_taskbar) {
    iw_taskbar = aw_taskbar;
}

void cv_taskbar_button::of_activatebutton() {
    set_borderstyle(host::border_style::lowered);
    set_weight(700);
    set_backcolor(nvo_color::button_highlight);
}

void cv_taskbar_button::of_unactivatebutton() {
    set_borderstyle(host::border_style::raised);
    set_weight(400);
    set_backcolor(nvo_color::button_face);
}
