#pragma once

#include "host/menu/menu.h"
#include "zu_base/common/pressing.h"

/// A button of `u_toolbar`: a small picture above a caption. It looks as its menu item is, checked or disabled, and
/// runs the item's clicked event.
class u_toolbutton : public host::user_object {
public:
    u_toolbutton(host::container& parent, const host::design& placed);

    host::ref<host::menu_item> imenu;
    /// A look that lasts until the mouse changes it: 0 flat, 1 raised, 2 pressed.
    void of_highlight(int ai_type);
    bool under_mouse() const { return mouse_.over(); }
    /// Ends a press, and what the mouse has raised.
    void rest() { mouse_.rest(); }

private:
    void draw(host::canvas& on) const;

    pressing mouse_{*this, {.rests_after_click = true}};
};
