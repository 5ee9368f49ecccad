#pragma once

#include "host/datawindow/data_window.h"
#include "host/menu/menu.h"

/// The items of a menu as a list to click on: its modules, one a line, or all their items with picture and note. Enter
/// clicks the current item.
class uo_datawindow_navigation : public host::data_window {
public:
    uo_datawindow_navigation(host::container& parent, const host::design& placed, const host::data_design& own);

    /// A script of the window that holds the list: it sets `im_menu` and adds its items.
    host::event<> ue_itemimport{*this, "ue_itemimport"};
    /// A row for each visible module, or for each visible item of every module. Rows lead back to the menu by place, so
    /// `id` and `id_child` count hidden ones too.
    bool dwf_additem(const host::menu_item& fm_menu, bool fbl_sign);

    std::unique_ptr<host::menu_item> im_menu = std::make_unique<host::menu_item>();

private:
    /// Clicks the current item.
    void run_item();
};
