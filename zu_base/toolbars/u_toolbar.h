#pragma once

#include "zu_base/toolbars/nvo_tooltips.h"
#include "zu_base/toolbars/u_menuseperator.h"
#include "zu_base/toolbars/u_space.h"
#include "zu_base/toolbars/u_toolbutton.h"

/// A tool bar made from the menu of its window, at whatever depth its items lie, in their `toolbarorder`. An item names
/// its picture in `toolbarpicture`, "pic\\Save.ico" or "Update5!", and its texts in `toolbartext`: "caption,tip", or
/// one text for both.
///
/// Change the items through the bar, or call `of_readfrommenu` afterwards.
class u_toolbar : public host::user_object {
public:
    u_toolbar(host::container& parent, const host::design& placed);

    /// Makes the buttons when there are none yet; else they follow their items. The bar hides when it has none.
    void of_readfrommenu();
    // Nothing changes while the bar has no buttons.
    void of_menusetchecked(host::menu_item& item, bool on);
    void of_menusetenabled(host::menu_item& item, bool on);
    void of_menusetvisible(host::menu_item& item, bool on);

    /// The button under the mouse, or none.
    host::ref<u_toolbutton> of_getbuttonover() const;
    /// No button stays raised or pressed.
    void of_clearbutton();
    /// The last place of a text in another, from 1; 0 = none.
    static long pf_lastpos(const QString& as_string, const QString& as_value);

private:
    void add(host::menu_item& item);
    void set(bool& state, bool on);
    void lay_out();

    struct tool {
        host::ref<u_toolbutton> button;
        host::ref<u_space> gap;  ///< in front of the button, or none
    };
    std::vector<tool> tools_;
    u_menuseperator uo_1{*this, {.y = 180}};
    u_menuseperator uo_menuseperator{*this, {}};
    nvo_tooltips tips_;
};
