#include "kerv_2/login/w_taskbar_sheet.h"

#include "kerv_2/login/w_taskbar.h"
#include "zu_base/resize/ratio_text.h"

w_taskbar_sheet::w_taskbar_sheet(const host::window_design& values)
    : w_sheet_ancestor{
          host::window_design{.controlmenu = false, .windowstate = host::window_state::maximized}.with(values)} {
    open.extend([this] {
        if (const auto bar = host::the<w_taskbar>())
            il_sheetid = bar->of_register(*this);
    });
    // A sheet that opened before the task bar has no number and no button.
    const auto tell = [this](auto about) {
        return [this, about](auto... arguments) {
            if (const auto bar = host::the<w_taskbar>(); bar && il_sheetid > 0)
                ((*bar).*about)(il_sheetid, arguments...);
        };
    };
    activate.extend(tell(&w_taskbar::of_activatesheet));
    deactivate.extend(tell(&w_taskbar::of_unactivatesheet));
    close.extend(tell(&w_taskbar::of_unregister));
    settext.extend(tell(&w_taskbar::of_settext));
}

void w_taskbar_sheet::of_getrate(const QString& rate, QString& rate_x, QString& rate_y, QString& rate_height,
                                 QString& rate_width) {
    split_ratios(rate, rate_x, rate_y, rate_width, rate_height);
}
