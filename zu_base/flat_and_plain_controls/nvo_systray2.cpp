/*
 * Shows one tray icon and keeps in lpdata the texts last given to it, already cut to length.
 * add_icon connects the mouse, sets the tip and the picture and only then shows the icon, so that
 * it doesn't first appear unfinished.
 */
#include "zu_base/flat_and_plain_controls/nvo_systray2.h"

#include "host/value/text.h"

void nvo_systray2::add_icon(const QString& icon_name, const QString& tip_text, mouse_event& event_handler) {
    // The handler is held by reference and has to live as long as the icon can report the mouse.
    icon_.mouse_used = [&event_handler](long message) { event_handler(100, message); };
    modify_tip(tip_text);
    modify_icon(icon_name);
    icon_.set_visible(true);
}

void nvo_systray2::add_icon(const QString& icon_name, const QString& tip_text, mouse_event& event_handler,
                            const QString& balloon_title, const QString& balloon_tip) {
    add_icon(icon_name, tip_text, event_handler);
    // Stays true, so later calls of show_balloontip pass it on too.
    lpdata.balloon_sign = true;
    show_balloontip(balloon_title, balloon_tip);
}

/// Shows a picture file. Of a name like "file,3", the number after the comma is ignored.
void nvo_systray2::modify_icon(const QString& icon_name) {
    icon_.set_picture(icon_name.section(',', 0, 0));
}

void nvo_systray2::modify_tip(const QString& tip_text) {
    lpdata.sztip = host::cut_bytes(tip_text, 127);
    icon_.set_tip(lpdata.sztip);
}

void nvo_systray2::show_balloontip(const QString& tip_title, const QString& tip) {
    lpdata.szinfotitle = host::cut_bytes(tip_title, 63);
    lpdata.szinfo = host::cut_bytes(tip, 255);
    icon_.show_balloon(lpdata.szinfotitle, lpdata.szinfo, lpdata.balloon_sign);
}
