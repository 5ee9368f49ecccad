#pragma once

#include <QPixmap>

#include "host/window/tab.h"
#include "kerv_3/tab_renderer/tab_strip.h"

namespace host {
class canvas;
}

/// Gives a tab labels with shades and a coloured tip, above or below its pages, and arrows when they do not fit.
///
///     invo_tab.of_register(tab_1);
///
/// It must live as long as the tab. It reads the pages once, after the running event; register the tab again when they
/// have changed.
class nvo_tab : public host::object {
public:
    /// Labels at the left or right go to the top. Returns 1.
    int of_register(host::tab& atab);

    // What the next repaint shows.
    void of_setborderlinecolor(host::colour color) { borderlinecolor_ = color; }
    void of_setbackcolor(host::colour color) { backcolor_ = color; }  ///< until the tab is registered again
    void of_setselectedtipcolor(host::colour color) { selectedtipcolor_ = color; }
    void of_setpointedtipcolor(host::colour color) { pointedtipcolor_ = color; }
    void of_setleftspace(int pixels) { leftspace_ = pixels; }

    // The label with this number, from 1, is shaded between these two colours; 0 when there is none. The edge around
    // its page is dark too.
    host::colour of_getdarkcolor(int index) const;
    host::colour of_getlightcolor(int index) const;
    host::colour of_gettextcolor(int index) const;
    void of_setdarkcolor(host::colour color, int index);
    void of_setlightcolor(host::colour color, int index);

    static void uf_color2rgb(host::colour al_color, int& r, int& g, int& b);
    /// In pixels. Returns 1.
    static int uf_gettextsize(const QString& as_text, const QString& as_fontface, int ai_fontsize, bool ab_bold,
                              int& ai_height, int& ai_width);

private:
    struct st_tabpageinfo {
        QString tabtext;
        QPixmap image;
        bool visible, enabled;
        host::colour lightcolor, darkcolor, textcolor;
    };
    void read_pages();
    const st_tabpageinfo* page(int index) const;
    void set_colour(host::colour st_tabpageinfo::* which, host::colour color, int index);

    bool below() const { return itab_->tabposition() == host::tab_side::bottom; }
    int strip_height() const;
    tab_strip strip() const;
    /// The number of the enabled label at a place in units, 0 = none.
    int label_at(int x, int y) const;
    long clicked(int x, int y);
    /// Scrolls by one label when there is an arrow at this place.
    void scroll(int x, int y);
    /// Scrolls until this label is seen.
    void show_label(int index);
    void mousemove(int x, int y);
    void point_at(int index);

    void draw(host::canvas& on) const;
    void draw_label(host::canvas& on, const QRect& place, int index) const;
    void draw_arrows(host::canvas& on, const tab_strip& strip) const;

    host::tab* itab_ = nullptr;
    std::vector<st_tabpageinfo> pages_;
    host::colour backcolor_ = host::rgb(236, 233, 225), borderlinecolor_ = host::rgb(128, 128, 128);
    host::colour selectedtipcolor_ = host::rgb(255, 200, 60), pointedtipcolor_ = host::rgb(114, 248, 20);
    int leftspace_ = 5;
    int first_ = 1, pointed_ = 0;
};
