#pragma once

#include <QString>

#include "host/drawing/canvas.h"
#include "host/window/capture.h"

/// For scripts that draw and measure by themselves, under the names that they know.
class nvo_win32api {
public:
    struct us_rect {
        long left = 0, top = 0, right = 0, bottom = 0;
    };

    // For getsyscolor.
    static constexpr int color_scrollbar = 0, color_background = 1, color_activecaption = 2, color_inactivecaption = 3,
                         color_menu = 4, color_window = 5, color_windowframe = 6, color_menutext = 7,
                         color_windowtext = 8, color_captiontext = 9, color_activeborder = 10,
                         color_inactiveborder = 11, color_appworkspace = 12, color_highlight = 13,
                         color_highlighttext = 14, color_btnface = 15, color_btnshadow = 16, color_graytext = 17,
                         color_btntext = 18, color_inactivecaptiontext = 19, color_btnhighlight = 20;
    // For getsystemmetrics.
    static constexpr int sm_cxscreen = 0, sm_cyscreen = 1, sm_cxvscroll = 2, sm_cyhscroll = 3, sm_cycaption = 4,
                         sm_cxborder = 5, sm_cyborder = 6, sm_cxdlgframe = 7, sm_cydlgframe = 8, sm_cyvthumb = 9,
                         sm_cxhthumb = 10, sm_cxicon = 11, sm_cyicon = 12, sm_cxcursor = 13, sm_cycursor = 14,
                         sm_cymenu = 15, sm_cxfullscreen = 16, sm_cyfullscreen = 17, sm_cykanjiwindow = 18,
                         sm_mousepresent = 19, sm_cyvscroll = 20, sm_cxhscroll = 21, sm_debug = 22, sm_swapbutton = 23,
                         sm_cxmin = 28, sm_cymin = 29, sm_cxsize = 30, sm_cysize = 31, sm_cxframe = 32, sm_cyframe = 33,
                         sm_cxsizeframe = 32, sm_cysizeframe = 33, sm_cymintrack = 35, sm_cxdoubleclk = 36,
                         sm_cydoubleclk = 37, sm_cxiconspacing = 38, sm_cyiconspacing = 39, sm_menudropalignment = 40,
                         sm_penwindows = 41, sm_dbcsenabled = 42, sm_cmousebuttons = 43, sm_cmetrics = 44;
    // For drawtext; they add up.
    static constexpr int dt_top = 0, dt_left = 0, dt_center = 1, dt_right = 2, dt_vcenter = 4, dt_bottom = 8,
                         dt_wordbreak = 16, dt_singleline = 32, dt_noclip = 256, dt_calcrect = 1024, dt_noprefix = 2048;
    // For drawstate: what is drawn, and how; one of each is added.
    static constexpr int dst_text = 1, dst_prefixtext = 2, dst_icon = 3, dst_bitmap = 4;
    static constexpr int dss_normal = 0, dss_union = 16, dss_disabled = 32, dss_mono = 128, dss_right = 32768;
    // For loadimage: the kind of the picture, and what is made of it; these add up.
    static constexpr int image_bitmap = 0, image_icon = 1, image_cursor = 2;
    static constexpr int lr_monochrome = 1, lr_loadtransparent = 32, lr_defaultsize = 64;
    // For getdevicecaps.
    static constexpr int logpixelsx = 88, logpixelsy = 90;
    // For drawedge: its two lines, and its sides; they add up.
    static constexpr int bdr_raisedouter = 1, bdr_sunkenouter = 2, bdr_raisedinner = 4, bdr_sunkeninner = 8,
                         edge_raised = 5, edge_etched = 6, edge_bump = 9, edge_sunken = 10;
    static constexpr int bf_left = 1, bf_top = 2, bf_right = 4, bf_bottom = 8, bf_topleft = 3, bf_topright = 6,
                         bf_bottomleft = 9, bf_bottomright = 12, bf_rect = 15, bf_diagonal = 16,
                         bf_diagonal_endtopright = 22, bf_diagonal_endtopleft = 19, bf_diagonal_endbottomleft = 25,
                         bf_diagonal_endbottomright = 28, bf_middle = 2048, bf_soft = 4096, bf_adjust = 8192,
                         bf_flat = 16384, bf_mono = 32768;

    host::colour getsyscolor(int nindex) const;
    long getsystemmetrics(int nindex) const;
    void setrect(us_rect& lprect, long x1, long y1, long x2, long y2) const { lprect = {x1, y1, x2, y2}; }
    /// Returns the height of the text. With dt_calcrect it draws nothing, and the rectangle becomes as large as the
    /// lines, which dt_wordbreak wraps at its width.
    long drawtext(host::canvas& on, const QString& lpstr, us_rect& lprect, int wformat) const;
    /// Returns the colour before.
    host::colour settextcolor(host::canvas& on, host::colour crcolor) const;
    /// A picture by its name; null when there is none. A size of 0 is the picture's own, or with lr_defaultsize that of
    /// icons.
    QPixmap loadimage(const QString& lpsz, int un1, int n1, int n2, int un2) const;
    /// A size of 0 is the picture's own.
    bool drawiconex(host::canvas& on, int xleft, int ytop, const QPixmap& hicon, int cxwidth, int cxheight) const;
    /// Draws a picture or text: with dss_mono in the colour `hbrush`, with dss_union half transparent or grey.
    bool drawstate(host::canvas& on, host::colour hbrush, const QPixmap& lparam, int n1, int n2, int n3, int n4,
                   int un) const;
    bool drawstate(host::canvas& on, host::colour hbrush, const QString& lparam, int n1, int n2, int n3, int n4,
                   int un) const;
    /// Dots in an inch: 96 on every screen, since layouts are made for that.
    long getdevicecaps(const host::canvas& /*hdc*/, int nindex) const {
        return nindex == logpixelsx || nindex == logpixelsy ? 96 : 0;
    }
    /// With bf_adjust the rectangle becomes what lies inside the edge.
    bool drawedge(host::canvas& on, us_rect& qrc, int edge, int grfflags) const;

    // For a window or control by its handle. Places are those of the screen.
    bool getwindowrect(long hwnd, us_rect& lprect) const;
    /// Returns the handle of the control that had captured the mouse, or 0.
    long setcapture(long hwnd) const;
    void releasecapture() const { host::release_capture(); }

    /// Does nothing: scripts may not log off or stop the computer.
    unsigned long exitwindowsex(unsigned long, unsigned long) const { return 0; }
};
