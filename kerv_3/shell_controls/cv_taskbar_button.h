#pragma once

#include "host/window/controls.h"

class w_taskbar;

/// The button of one open sheet: a click brings the sheet to the front, a double click closes it.
class cv_taskbar_button : public host::static_text {
public:
    static constexpr int max_width_vert = 215, max_width_horz = 731, max_height = 88, min_width = 101;

    cv_taskbar_button(host::container& parent, const host::design& placed);

    void of_settaskbar(w_taskbar& aw_taskbar);
    void of_setsheetid(long al_sheetid) { il_sheetid = al_sheetid; }
    void of_settext(const QString& as_text) { set_text(as_text); }
    void of_activatebutton();
    void of_unactivatebutton();

private:
    host::ref<w_taskbar> iw_taskbar;
    long il_sheetid = 0;
};
