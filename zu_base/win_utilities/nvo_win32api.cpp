#include "zu_base/win_utilities/nvo_win32api.h"

#include <QApplication>
#include <QFontMetrics>
#include <QStyle>

#include "host/window/application.h"

host::colour nvo_win32api::getsyscolor(int nindex) const {
    const QColor shown = host::resolve(134217728 + nindex);
    return host::rgb(shown.red(), shown.green(), shown.blue());
}

long nvo_win32api::getsystemmetrics(int nindex) const {
    const auto* style = QApplication::style();
    switch (nindex) {
        case sm_cxscreen:
            return host::screen_width();
        case sm_cyscreen:
            return host::screen_height();
        case sm_cxvscroll:
        case sm_cyhscroll:
            return style->pixelMetric(QStyle::PM_ScrollBarExtent);
        case sm_cycaption:
            return style->pixelMetric(QStyle::PM_TitleBarHeight);
        case sm_cxborder:
        case sm_cyborder:
            return 1;
        case sm_cxicon:
        case sm_cyicon:
        case sm_cxcursor:
        case sm_cycursor:
            return 32;
        case sm_cymenu:
            return style->pixelMetric(QStyle::PM_MenuBarItemSpacing) + QFontMetrics{QApplication::font()}.height();
        case sm_cmousebuttons:
            return 3;
        default:
            return 0;
    }
}

long nvo_win32api::drawtext(host::canvas& on, const QString& lpstr, const us_rect& lprect, int wformat) const {
    const QRect box{static_cast<int>(lprect.left), static_cast<int>(lprect.top),
                    static_cast<int>(lprect.right - lprect.left), static_cast<int>(lprect.bottom - lprect.top)};
    on.text(lpstr, box, static_cast<unsigned>(wformat));
    return on.text_size(lpstr, static_cast<unsigned>(wformat)).height();
}
