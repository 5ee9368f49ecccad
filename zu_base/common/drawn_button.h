#pragma once

#include "zu_base/common/pressing.h"

/// A button that draws itself and follows the mouse.
class drawn_button : public host::user_object {
public:
    // A look that lasts until the mouse or a key changes it: sunken, flat, raised.
    void wf_buttondown() { mouse_.show(pressing::lowered); }
    void wf_buttonflat() { mouse_.show(pressing::flat); }
    void wf_buttonup() { mouse_.show(pressing::raised); }

protected:
    drawn_button(host::container& parent, const host::design& placed, pressing::rules rules)
        : user_object{parent, placed}, mouse_{*this, rules} {
        mouse_.look.extend([this] { redraw(); });
    }

    pressing mouse_;
};
