#include "zu_base/win_utilities/nvo_win32api.h"

#include <QApplication>
#include <QFontMetrics>
#include <QPainter>
#include <QScreen>
#include <QStyle>
#include <QStyleHints>

#include "host/system/pictures.h"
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
    const QRect box = box_of(lprect);
    const QSize needed = on.text_size(lpstr, layout, box.width());
    if (wformat & dt_calcrect)
        lprect = {lprect.left, lprect.top, lprect.left + needed.width(), lprect.top + needed.height()};
    else
        on.text(lpstr, box, layout);
    return needed.height();
}

host::colour nvo_win32api::settextcolor(host::canvas& on, host::colour crcolor) const {
    const auto before = on.textcolor();
    on.set_textcolor(crcolor);
    return before;
}

QPixmap nvo_win32api::loadimage(const QString& lpsz, int un1, int n1, int n2, int un2) const {
    const int usual = un2 & lr_defaultsize && un1 != image_bitmap ? 32 : 0;
    const QSize size{n1 > 0 ? n1 : usual, n2 > 0 ? n2 : usual};
    auto loaded = un2 & lr_loadtransparent ? host::load_without_ground(lpsz, size) : host::load_picture(lpsz, size);
    if (un2 & lr_monochrome)
        loaded.convertFromImage(loaded.toImage().convertToFormat(QImage::Format_Mono));
    return loaded;
}

static QPixmap sized(const QPixmap& picture, int width, int height) {
    if (width <= 0 || height <= 0)
        return picture;
    return picture.scaled(QSize{width, height} * picture.devicePixelRatio(), Qt::IgnoreAspectRatio,
                          Qt::SmoothTransformation);
}

bool nvo_win32api::drawiconex(host::canvas& on, int xleft, int ytop, const QPixmap& hicon, int cxwidth,
                              int cxheight) const {
    on.picture(sized(hicon, cxwidth, cxheight), {xleft, ytop});
    return !hicon.isNull();
}

bool nvo_win32api::drawstate(host::canvas& on, host::colour hbrush, const QPixmap& lparam, int n1, int n2, int n3,
                             int n4, int un) const {
    auto drawn = sized(lparam, n3, n4);
    if (drawn.isNull())
        return false;
    if (un & (dss_mono | dss_union)) {
        QPainter painter{&drawn};
        painter.setCompositionMode(un & dss_mono ? QPainter::CompositionMode_SourceIn
                                                 : QPainter::CompositionMode_DestinationIn);
        painter.fillRect(drawn.rect(), un & dss_mono ? QBrush{host::resolve(hbrush)} : QBrush{Qt::Dense4Pattern});
    }
    on.picture(drawn, {n1, n2}, !(un & dss_disabled));
    return true;
}

bool nvo_win32api::drawstate(host::canvas& on, host::colour hbrush, const QString& lparam, int n1, int n2, int n3,
                             int n4, int un) const {
    using c = host::canvas;
    const unsigned layout = c::no_clip | (un & dss_right ? c::right : c::left) |
                            ((un & 15) == dst_prefixtext ? 0U : static_cast<unsigned>(c::no_prefix));
    const auto needed = on.text_size(lparam, layout);
    const QRect place{n1, n2, n3 > 0 ? n3 : needed.width(), n4 > 0 ? n4 : needed.height()};
    const auto before = on.textcolor();
    if (un & dss_disabled)
        on.engraved_text(lparam, place, layout);
    else {
        if (un & (dss_mono | dss_union))
            on.set_textcolor(un & dss_mono ? hbrush : getsyscolor(color_graytext));
        on.text(lparam, place, layout);
    }
    on.set_textcolor(before);
    return true;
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
