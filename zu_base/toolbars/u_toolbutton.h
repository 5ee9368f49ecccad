#pragma once

#include "host/menu/menu.h"
#include "zu_base/common/pressing.h"

/// A button of `u_toolbar`: a small picture above a caption. It looks as its menu item is, checked or disabled, and
/// runs the item's clicked event.
class u_toolbutton : public host::user_object {
public:
    u_toolbutton(host::container& parent, const host::design& placed);

    host::ref<host::menu_item> imenu;

private:
    void draw(host::canvas& on) const;

    pressing mouse_{*this, {.rests_after_click = true}};
};
