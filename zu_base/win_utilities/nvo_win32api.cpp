#include "zu_base/win_utilities/nvo_win32api.h"

#include <QApplication>
#include <QFontMetrics>
#include <QScreen>
#include <QStyle>
#include <QStyleHints>

#include "host/window/application.h"
#include "host/window/control.h"
#include "host/window/handle.h"
#include "host/window/window.h"

static QRect box_of(const nvo_win32api::us_rect& sides) {
    return {QPoint(sides.left, sides.top), QPoint(sides.right - 1, sides.bottom - 1)};
}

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
        case sm_cxfullscreen:
            return QGuiApplication::primaryScreen()->availableGeometry().width();
        case sm_cyfullscreen:
            return QGuiApplication::primaryScreen()->availableGeometry().height() - getsystemmetrics(sm_cycaption);
        case sm_cxvscroll:
        case sm_cyhscroll:
        case sm_cxhscroll:
        case sm_cyvscroll:
            return style->pixelMetric(QStyle::PM_ScrollBarExtent);
        case sm_cxhthumb:
        case sm_cyvthumb:
            return style->pixelMetric(QStyle::PM_ScrollBarSliderMin);
        case sm_cxframe:
        case sm_cyframe:
        case sm_cxdlgframe:
        case sm_cydlgframe:
            return style->pixelMetric(QStyle::PM_MdiSubWindowFrameWidth);
        case sm_cxdoubleclk:
        case sm_cydoubleclk:
            return QGuiApplication::styleHints()->mouseDoubleClickDistance();
        case sm_cxmin:
            return 112;
        case sm_cxiconspacing:
        case sm_cyiconspacing:
            return 75;
        case sm_cycaption:
        case sm_cxsize:
        case sm_cysize:
        case sm_cymin:
        case sm_cymintrack:
            return style->pixelMetric(QStyle::PM_TitleBarHeight);
        case sm_cxborder:
        case sm_cyborder:
        case sm_mousepresent:
        case sm_dbcsenabled:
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

long nvo_win32api::drawtext(host::canvas& on, const QString& lpstr, us_rect& lprect, int wformat) const {
    const auto layout = static_cast<unsigned>(wformat & ~dt_calcrect);
    const QSize needed = on.text_size(lpstr, layout);
    if (wformat & dt_calcrect)
        lprect = {lprect.left, lprect.top, lprect.left + needed.width(), lprect.top + needed.height()};
    else
        on.text(lpstr, box_of(lprect), layout);
    return needed.height();
}

bool nvo_win32api::drawedge(host::canvas& on, us_rect& qrc, int edge, int grfflags) const {
    const auto dark = getsyscolor(color_btnshadow);
    const auto light = grfflags & (bf_flat | bf_mono) ? dark : getsyscolor(color_btnhighlight);
    QRect box = box_of(qrc);
    for (const int raised : {bdr_raisedouter, bdr_raisedinner}) {
        const int sunken = 2 * raised;
        if (!(edge & (raised | sunken)))
            continue;
        const auto upper = edge & raised ? light : dark, lower = edge & raised ? dark : light;
        if (grfflags & bf_diagonal) {
            const bool rising = (grfflags & bf_topright) == bf_topright || (grfflags & bf_bottomleft) == bf_bottomleft;
            on.line(rising ? box.bottomLeft() : box.topLeft(), rising ? box.topRight() : box.bottomRight(), upper);
            box.adjust(1, 0, 0, -1);
            continue;
        }
        if (grfflags & bf_left)
            on.fill({box.left(), box.top(), 1, box.height()}, upper);
        if (grfflags & bf_top)
            on.fill({box.left(), box.top(), box.width(), 1}, upper);
        if (grfflags & bf_right)
            on.fill({box.right(), box.top(), 1, box.height()}, lower);
        if (grfflags & bf_bottom)
            on.fill({box.left(), box.bottom(), box.width(), 1}, lower);
        box.adjust(1, 1, -1, -1);
    }
    if (grfflags & bf_middle)
        on.fill(box, host::button_face);
    if (grfflags & bf_adjust)
        qrc = {box.left(), box.top(), box.right() + 1L, box.bottom() + 1L};
    return true;
}

bool nvo_win32api::getwindowrect(long hwnd, us_rect& lprect) const {
    const auto* window = host::window_with_handle(hwnd);
    const auto* control = host::control_with_handle(hwnd);
    const QWidget* shown = window ? window->widget() : control ? control->widget() : nullptr;
    if (!shown)
        return false;
    const QRect place = shown->isWindow() ? shown->frameGeometry() : QRect{shown->mapToGlobal(QPoint{}), shown->size()};
    lprect = {place.left(), place.top(), place.left() + place.width(), place.top() + place.height()};
    return true;
}

long nvo_win32api::setcapture(long hwnd) const {
    const auto* before = host::capturing();
    const long had = before ? host::handle(*before) : 0;
    if (auto* control = host::control_with_handle(hwnd))
        host::capture(*control);
    return had;
}
