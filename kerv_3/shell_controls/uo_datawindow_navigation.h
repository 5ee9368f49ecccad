#pragma once

#include "host/datawindow/data_window.h"
#include "host/menu/menu.h"

/// A menu as a list to click on: one line for each module, or all items of the modules with picture and note. Enter
/// clicks the current item.
class uo_datawindow_navigation : public host::data_window {
public:
    uo_datawindow_navigation(host::container& parent, const host::design& placed, const host::data_design& own);

    /// Raised to fill the list: the script of the window that holds it sets `im_menu` and calls `dwf_additem`.
    host::event<> ue_itemimport{*this, "ue_itemimport"};
    /// Adds a row for each visible module, or for each visible item of every module. `id` and `id_child` of a row are
    /// the places of module and item in the menu, which count hidden ones too.
    bool dwf_additem(const host::menu_item& fm_menu, bool fbl_sign);

    std::unique_ptr<host::menu_item> im_menu = std::make_unique<host::menu_item>();

private:
    /// Clicks the current item.
    void run_item();
};
