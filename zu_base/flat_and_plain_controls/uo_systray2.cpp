#include "zu_base/flat_and_plain_controls/uo_systray2.h"

#include "host/object/known_class.h"
#include "host/window/application.h"
#include "host/window/window.h"

uo_systray2::uo_systray2(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 270, .height = 84, .visible = false}.with(placed)} {
    tray_event_handler.extend([this](unsigned long, long message) { hear(message); });
}

void uo_systray2::of_show() {
    if (!popmenuname.isEmpty())
        of_setmenu(popmenuname);
    inv_trayobj.add_icon(icon, tip, tray_event_handler);
}

void uo_systray2::of_settooltip(const QString& as_tip) {
    tip = as_tip;
    inv_trayobj.modify_tip(tip);
}

void uo_systray2::of_seticon(const QString& as_icon) {
    icon = as_icon;
    inv_trayobj.modify_icon(icon);
}

void uo_systray2::of_setmenu(const QString& as_menuname) {
    ipopmenu = host::make<host::menu_item>(as_menuname);
}

void uo_systray2::hear(long message) {
    constexpr long first = 512;
    mouse_event* const events[] = {&tray_mousemove,   &tray_lbuttondown, &tray_lbuttonup, &tray_ldbclicked,
                                   &tray_rbuttondown, &tray_rbuttonup,   &tray_rdbclicked};
    if (message < first || message >= first + static_cast<long>(std::size(events)))
        return void(host::message_box("tray_event_handler", QString{"Unknown Tray Event:\t%1"}.arg(message)));
    (*events[message - first])(holder().pointer_x(), holder().pointer_y());
}
