#pragma once

#include "host/object/event.h"
#include "host/system/tray_icon.h"

/// What the icon in the notification area shows now.
struct notifyicondata {
    QString sztip = "", szinfo = "", szinfotitle = "";
    bool balloon_sign = false;
};

/// One icon in the notification area; it goes with this object. Without such an area nothing happens.
class nvo_systray2 {
public:
    using mouse_event = host::event<unsigned long, long>;  ///< 100, what the mouse did: 513 to 519

    bool trayexists() const { return host::tray_icon::available(); }
    void add_icon(const QString& icon_name, const QString& tip_text, mouse_event& event_handler);
    void add_icon(const QString& icon_name, const QString& tip_text, mouse_event& event_handler,
                  const QString& balloon_title, const QString& balloon_tip);
    void modify_icon(const QString& icon_name);
    void modify_tip(const QString& tip_text);
    void show_balloontip(const QString& tip_title, const QString& tip);
    void del_icon() { icon_.set_visible(false); }
    const ::notifyicondata& notifyicondata() const { return lpdata; }

private:
    ::notifyicondata lpdata;
    host::tray_icon icon_;
};
