#include "kerv_2/login/w_taskbar_sheet.h"

#include "host/window/application.h"
#include "kerv_2/login/w_taskbar.h"
#include "zu_base/resize/ratio_text.h"

bool confirm_loss(host::window& entered_in, const QString& question) {
    if (!entered_in.visible())
        entered_in.set_focus();
    return host::message_box("提示", question, host::icon::question, host::buttons::yes_no, 2) == 1;
}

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
