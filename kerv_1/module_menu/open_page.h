#pragma once

#include "host/menu/menu.h"
#include "host/window/window.h"

// What the items of the module menu open.

// These look up the user's right first.
void open_users(const host::menu_item& item);
void open_rights(const host::menu_item& item);
void open_password(const host::menu_item& item);
/// The list behind a tile of the home page, by the reminder's name.
void open_reminder(const QString& name);

/// Brings up the one sheet of this class, with the item's picture in its header if it has one.
template <class Sheet>
Sheet& open_page(const host::menu_item& item) {
    host::open_sheet<Sheet>();
    auto& sheet = *host::the<Sheet>();
    if constexpr (requires { sheet.p_logo; })
        sheet.p_logo.set_picturename(item.tag);
    return sheet;
}
/// The same, on a page of the sheet. The user may refuse to leave another page where something is not saved.
template <class Sheet, class Page>
void open_on_page(const host::menu_item& item, Page Sheet::pages::* page) {
    host::open_sheet<Sheet>();
    auto& sheet = *host::the<Sheet>();
    const auto& wanted = sheet.tab_1.*page;
    sheet.tab_1.select_tab(wanted);
    if (sheet.tab_1.selected_page() == &wanted)
        sheet.p_logo.set_picturename(item.tag);
}
