#pragma once

#include <QString>
#include <functional>
#include <memory>

class QSystemTrayIcon;

namespace host {

/// An icon in the notification area. Where there is no such area, nothing happens.
class tray_icon {
public:
    tray_icon();
    ~tray_icon();
    static bool available();

    void set_visible(bool on);
    void set_tip(const QString& text);
    /// Shows the program's own icon when there is no such picture.
    void set_picture(const QString& name);
    void show_balloon(const QString& title, const QString& text, bool with_sign);

    /// Called when the mouse is used on the icon: 513 and 514 left button down and up, 515 double click, 516 and 517
    /// right button down and up, 519 middle button.
    std::function<void(long message)> mouse_used;

private:
    std::unique_ptr<QSystemTrayIcon> shown_;
};

}  // namespace host
