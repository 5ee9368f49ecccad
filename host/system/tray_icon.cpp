/*
 * Puts an icon in the notification area and turns the clicks that Qt reports into numbered
 * messages for mouse_used, run through dispatch. Without such an area the constructor leaves
 * shown_ null, and the setters and show_balloon then do nothing.
 */
#include "host/system/tray_icon.h"

#include <QSystemTrayIcon>

#include "host/object/object.h"
#include "host/system/pictures.h"

namespace host {

tray_icon::tray_icon() {
    if (!available())
        return;
    shown_ = std::make_unique<QSystemTrayIcon>();
    QObject::connect(shown_.get(), &QSystemTrayIcon::activated, shown_.get(), [this](auto reason) {
        const auto report = [this](std::initializer_list<long> messages) {
            // Qt reports one activation for a whole click, so down and up are sent one after the
            // other. mouse_used is tested before each, since the handler may clear it on the
            // first.
            for (const long message : messages)
                if (mouse_used)
                    dispatch([&] { mouse_used(message); });
        };
        switch (reason) {
            case QSystemTrayIcon::Trigger:
                return report({513, 514});
            case QSystemTrayIcon::DoubleClick:
                return report({515});
            case QSystemTrayIcon::Context:
                return report({516, 517});
            case QSystemTrayIcon::MiddleClick:
                return report({519});
            default:
                return;
        }
    });
}

// Defined here because unique_ptr needs the full QSystemTrayIcon to delete it, and the header only
// declares that class.
tray_icon::~tray_icon() = default;

bool tray_icon::available() {
    return QSystemTrayIcon::isSystemTrayAvailable();
}

void tray_icon::set_picture(const QString& name) {
    if (!shown_)
        return;
    const auto drawn = load_picture(name);
    shown_->setIcon(drawn.isNull() ? load_picture("AppIcon!") : drawn);
}

void tray_icon::set_tip(const QString& text) {
    if (shown_)
        shown_->setToolTip(text);
}

void tray_icon::set_visible(bool on) {
    if (shown_)
        shown_->setVisible(on);
}

void tray_icon::show_balloon(const QString& title, const QString& text, bool with_sign) {
    if (shown_)
        shown_->showMessage(title, text, with_sign ? QSystemTrayIcon::Information : QSystemTrayIcon::NoIcon, 15000);
}

}  // namespace host
