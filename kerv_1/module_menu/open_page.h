#pragma once

#include "host/menu/menu.h"
#include "host/window/window.h"

// What the items of the module menu open.

/// A page of the cashier's desk, which then bears the item's name; 0 = the desk as it is.
void open_desk(const host::menu_item& item, int page);
/// A page of the member centre; 0 = as it is.
void open_member_centre(const host::menu_item& item, int page);
// After the look-up of the user's right.
void open_users(const host::menu_item& item);
void open_rights(const host::menu_item& item);
void open_password(const host::menu_item& item);
/// The list behind a tile of the home page, by the tile's name.
void open_reminder(const QString& tile);

/// Brings up the one sheet of this class, with the item's picture in its header.
template <class Sheet>
Sheet& open_page(const host::menu_item& item) {
    host::open_sheet<Sheet>();
    auto& sheet = *host::the<Sheet>();
    sheet.p_logo.set_picturename(item.tag);
    return sheet;
}
/// The same, on a page; 0 = as it is. The user may stay on another page, where something is not saved.
template <class Sheet>
Sheet& open_page(const host::menu_item& item, int page) {
    host::open_sheet<Sheet>();
    auto& sheet = *host::the<Sheet>();
    if (page > 0)
        sheet.tab_1.select_tab(page);
    if (page == 0 || sheet.tab_1.selectedtab() == page)
        sheet.p_logo.set_picturename(item.tag);
    return sheet;
}
