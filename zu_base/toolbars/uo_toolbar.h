#pragma once

#include "zu_base/toolbars/uo_toolbar_button.h"
#include "zu_base/toolbars/uo_toolbar_menuseperator.h"
#include "zu_base/toolbars/uo_toolbar_space.h"

/// A tool bar made from a menu: a button for each item of its drop-down lists that names a toolbar picture.
///
///     uo_toolbar uo_tools{*this, {}};
///     …
///     uo_tools.of_readmenu(m_main);
///
/// The picture is a file, "pic\\Save.ico", or a built-in one, "Update5!". An item's tag "checked" makes a button that
/// stays down, "radiogroup" and a number one of a group; `toolbarspace` puts a gap in front of it, and items of its own
/// open below it.
class uo_toolbar : public host::user_object {
public:
    uo_toolbar(host::container& parent, const host::design& placed);

    QString textalign = "Right";  ///< where captions stand: "Right", "Bottom" or "None"
    int picture_size = 32;        ///< pixels
    int il_space = 3;             ///< the gap behind each button
    int buttonheight = 0;         ///< the height of the tallest button
    int minwidth = 0;             ///< the width that the buttons take

    /// Adds the buttons of one more menu. Without a menu the bar hides.
    void of_readmenu(const host::ref<host::menu_item>& menu);
    const std::vector<host::ref<uo_toolbar_button>>& buttons() const { return iuo_buttons; }

    // By the number of the button, from 1, or by the item; each changes both.
    void of_setenabled(int index, bool on);
    void of_setenabled(host::menu_item& item, bool on);
    bool of_getenabled(int index) const;
    bool of_getenabled(const host::menu_item& item) const { return item.enabled; }

    void of_setalign(const QString& align);
    /// 16 or 24, for the menus that are read from now on.
    void of_setbuttonsize(int size) { picture_size = size == 24 ? 24 : 16; }
    /// Makes the bar as high as its buttons, and at least as wide.
    void of_setsize();
    void of_resize() { of_setsize(); }
    void of_setposition();
    void of_draw();
    /// Makes the bar no wider than its buttons.
    void of_minwidth() { set_width(minwidth); }
    void of_showbottom();
    void of_hidebottom() { uo_bottomline.hide(); }

private:
    void add(host::menu_item& item);
    void lay_out();

    uo_toolbar_menuseperator uo_topline{*this, {}};
    uo_toolbar_menuseperator uo_bottomline{*this, {.y = 176, .visible = false}};
    std::vector<host::ref<uo_toolbar_button>> iuo_buttons;
    std::vector<host::ref<host::control>> row_;  ///< buttons and gaps
};
