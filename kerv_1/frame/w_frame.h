#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_2/login/w_taskbar_frame.h"

/// The main window, from the sign-in to the end of the program.
class w_frame : public w_taskbar_frame {
public:
    w_frame();

    /// Switches the items of a menu, however deep, by the rows of `ds_menu`. An item without a row stays as it is.
    void wf_setmenu(host::menu_item& menu_id);
    /// Rights with the columns item_text and abled, "1" = enabled.
    host::data_store ds_menu;

    /// Paints the navigation bar and the texts of the home sheet's items in the colour that the user chose.
    void show_skin();

private:
    // In the status bar.
    void show_date();
    void show_connected(bool connected);
    void keep_alive();
};
