#pragma once

#include "host/menu/menu.h"
#include "host/window/controls.h"
#include "zu_base/flat_and_plain_controls/nvo_systray2.h"

/// Puts an icon into the notification area for the window that holds it, and reports what the mouse does there, with
/// its place on that window. It shows nothing itself.
class uo_systray2 : public host::user_object {
public:
    uo_systray2(host::container& parent, const host::design& placed);

    QString icon = "", tip = "";
    QString popmenuname = "";  ///< the class of its menu, which the scripts of the events may show

    void of_show();
    void of_settooltip(const QString& as_tip);
    void of_seticon(const QString& as_icon);
    void of_setmenu(const QString& as_menuname);

    nvo_systray2::mouse_event tray_event_handler{*this, "tray_event_handler"};
    using mouse_event = host::event<long, long>;  ///< x, y
    mouse_event tray_mousemove{*this, "tray_mousemove"};
    mouse_event tray_lbuttondown{*this, "tray_lbuttondown"};
    mouse_event tray_lbuttonup{*this, "tray_lbuttonup"};
    mouse_event tray_ldbclicked{*this, "tray_ldbclicked"};
    mouse_event tray_rbuttondown{*this, "tray_rbuttondown"};
    mouse_event tray_rbuttonup{*this, "tray_rbuttonup"};
    mouse_event tray_rdbclicked{*this, "tray_rdbclicked"};

protected:
    std::unique_ptr<host::menu_item> ipopmenu;
    nvo_systray2 inv_trayobj;

private:
    void hear(long message);
};
