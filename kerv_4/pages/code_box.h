#pragma once

#include "host/window/application.h"
#include "host/window/controls.h"
#include "kerv_4/business/f_today.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The check box "自动生成", which enters a new code in a form. Unticked, it leads to the field to type one.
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
                                .with(placed)},
          form_{form},
          name_{name},
          code_{code} {
        clicked.extend([this] {
            if (!checked())
                return form_.turn_to(code_);
            if (!form_.accept_aloud())
                return set_checked(false);
            form_.set_item(1, code_, f_today());
            go_on();
        });
    }

    /// Enter in the form leads to the next field. From the name it skips a code that is filled in already: a price that
    /// is typed next would take its place.
    int enter() {
        const bool passes = enabled() && form_.column_name() == name_ && !form_.item_text(1, code_).isEmpty();
        host::press_tab();
        if (passes)
            host::press_tab();
        return 1;
    }

private:
    /// Goes to the field behind the code, or to the name if that is still missing.
    void go_on() {
        const bool named = !form_.item_text(1, name_).isEmpty();
        form_.turn_to(named ? code_ : name_);
        if (named)
            host::press_tab();
    }

    kdr_u_dw& form_;
    const QString name_, code_;
};
