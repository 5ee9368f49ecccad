#pragma once

#include <QRect>

#include "host/window/tab.h"

namespace host {
class canvas;
}

/// Draws a tab with its labels above or below the pages: shaded in the colours of each page, with a band on the
/// selected label and on the one under the mouse, and with two arrows when there are more labels than fit.
///
/// The window passes on what the mouse does on the tab; the functions give what its events return:
///
///     tab_1.constructor.extend([this] { invo_tab.of_register(tab_1); });
///     tab_1.ue_lbuttondown.extend([this](unsigned long flags, int x, int y) { return invo_tab.clicked(flags, x, y);
///     });
class nvo_tab {
public:
    /// The pages are read after the running event; what changes on them later is not seen.
    int of_register(host::tab& atab);

    // These show at the next paint.
    void of_setbackcolor(host::colour al_backcolor) { il_backcolor = al_backcolor; }
    void of_setborderlinecolor(host::colour al_borderlinecolor) { il_borderlinecolor = al_borderlinecolor; }
    void of_setselectedtipcolor(host::colour al_selectedtipcolor) { il_selectedtipcolor = al_selectedtipcolor; }
    void of_setpointedtipcolor(host::colour al_pointedtipcolor) { il_pointedtipcolor = al_pointedtipcolor; }
    void of_setleftspace(int al_leftspace) { il_leftspace = al_leftspace; }

    // Of a label, from 1, as plain red, green and blue; 0 for one that does not exist.
    host::colour of_gettextcolor(int index) const { return colour_of(index, &label::text_colour); }
    host::colour of_getdarkcolor(int index) const { return colour_of(index, &label::dark); }
    host::colour of_getlightcolor(int index) const { return colour_of(index, &label::light); }
    void of_setdarkcolor(host::colour al_color, int index) { set_colour(index, &label::dark, al_color); }
    void of_setlightcolor(host::colour al_color, int index) { set_colour(index, &label::light, al_color); }

    // Places in units.
    long mousemove(unsigned long flags, int xpos, int ypos);
    long clicked(unsigned long flags, int xpos, int ypos);
    long dbclicked(unsigned long flags, int xpos, int ypos);
    long selectionchanged(int oldindex, int newindex);

    /// A colour as plain red, green and blue. A code that stands for no colour is told to the user.
    static host::colour uf_color(host::colour al_color);

private:
    struct label {
        QString text, picture;
        bool enabled, visible;
        host::colour text_colour, dark, light;
        QRect place;
        bool on_strip = false;  ///< not scrolled away
    };

    void read_pages();
    void draw(host::canvas& on);
    void lay_out(const host::canvas& on);
    void draw_label(host::canvas& on, int index) const;
    void draw_arrow(host::canvas& on, bool right) const;

    bool below() const { return itab->tabposition() == host::tab_side::bottom; }
    /// What the pages leave free for the labels, in pixels.
    int strip_height() const;
    QRect arrow(bool right) const;
    /// The label there; 0 = none.
    int label_at(QPoint at) const;
    host::colour colour_of(int index, host::colour label::*which) const;
    void set_colour(int index, host::colour label::*which, host::colour code);

    host::ref<host::tab> itab;
    std::vector<label> labels_;
    host::colour il_backcolor = host::rgb(236, 233, 225), il_borderlinecolor = host::rgb(128, 128, 128);
    host::colour il_selectedtipcolor = host::rgb(255, 200, 60), il_pointedtipcolor = host::rgb(114, 248, 20);
    int il_leftspace = 5;
    int pointed_ = 0, first_ = 1;  ///< labels: under the mouse, and at the start of the strip
    bool more_right_ = false;
};
