#include "kerv_3/shell_controls/n_cst_statusbar.h"

bool n_cst_statusbar::of_getrect(int alpart, int& altop, int& alleft, int& alright, int& albottom) const {
    const QRect place = part_rectangle(alpart);
    if (place.isNull())
        return false;
    altop = place.top();
    alleft = place.left();
    alright = place.left() + place.width();
    albottom = place.top() + place.height();
    return true;
}

bool n_cst_statusbar::of_setsimple(bool absimple) {
    set_simple(absimple);
    return true;
}

bool n_cst_statusbar::of_getborders(int& alhorizontalwidth, int& alverticalwidth, int& alseperatorwidth) const {
    alhorizontalwidth = 0;
    alverticalwidth = border;
    alseperatorwidth = separator;
    return true;
}
