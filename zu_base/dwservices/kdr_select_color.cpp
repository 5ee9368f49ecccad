/*
 * Gives the background of the columns an expression that picks one of two colours by the row
 * number. As it is evaluated for each row, the stripes still alternate after sorting or deleting.
 */
#include "zu_base/dwservices/kdr_select_color.h"

#include <array>

void stripe_rows(host::data_window& list, int scheme) {
    struct stripes {
        const char *otherwise, *even, *odd;
    };
    static constexpr std::array<stripes, 6> schemes{{{"12967612", "214,235,220", "199,227,191"},
                                                     {"14667436", "172,206,223", "190,228,237"},
                                                     {"10789024", "192,192,192", "160,160,160"},
                                                     {"12789024", "255,255,255", "255,255,200"},
                                                     {"12789024", "255,255,255", "255,217,179"},
                                                     {"12789024", "255,255,255", "255,217,179"}}};
    if (scheme < 1 || scheme > static_cast<int>(schemes.size()))
        return;
    const auto& [otherwise, even, odd] = schemes[scheme - 1];
    const int columns = list.property("DataWindow.Column.Count").toInt();
    // The part before the tab is the property's plain default, the part after it the expression.
    // Scheme 1 gives RGB(214,235,220) on even rows and RGB(199,227,191) on odd ones; #1, #2 and so
    // on address the columns by number.
    for (int column = 1; column <= columns; ++column)
        list.modify(QString{"#%1.Background.Color = '%2\tIf(Mod(GetRow(), 2) = 0, RGB(%3), RGB(%4))'"}.arg(column).arg(
            otherwise, even, odd));
}
