#include "kerv_2/login/w_taskbar_sheet.h"

#include "kerv_2/login/w_taskbar.h"
#include "zu_base/resize/ratio_text.h"

w_taskbar_sheet::w_taskbar_sheet(const host::window_design& values)
    : w_sheet_ancestor{
          host::window_design{.controlmenu = false, .windowstate = host::window_state::maximized}.with(values)} {
    open.extend([this] {
        if (const auto bar = host::the<w_taskbar>()) {
            il_sheetid = bar->of_register(*this);
            bar->of_settext(il_sheetid, title());
        }
    });
    keep_taskbar_informed(*this, il_sheetid);
}

void w_taskbar_sheet::of_getrate(const QString& rate, QString& rate_x, QString& rate_y, QString& rate_height,
                                 QString& rate_width) {
    split_ratios(rate, rate_x, rate_y, rate_width, rate_height);
}
