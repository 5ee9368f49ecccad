#pragma once

#include "host/window/application.h"
#include "host/window/controls.h"
#include "kerv_4/business/f_today.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// "自动生成": makes up a code in a form. Work goes on behind it, or with the name if that is still missing; who
/// unticks the box wants to type a code.
class code_box : public host::check_box {
public:
    code_box(host::container& parent, const host::design& placed, kdr_u_dw& form, const QString& name,
             const QString& code)
        : check_box{parent, host::design{.x = 2720,
                                         .y = 88,
                                         .width = 343,
                                         .height = 96,
                                         .text = "自动生成",
                                         .taborder = 40,
                                         .textsize = 9,
                                         .backcolor = host::white}
                                .with(placed)} {
        clicked.extend([this, &form, name, code] {
            form.accept_text();
            if (checked())
                form.set_item(1, code, f_today());
            const bool named = !form.item_text(1, name).isEmpty();
            form.turn_to(checked() && !named ? name : code);
            if (checked() && named)
                host::press_tab();
        });
    }
};
