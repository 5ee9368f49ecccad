#pragma once

#include <vector>

#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

/// Selects the rows that are clicked, and makes them current.
///
/// The list passes its clicks on. With mouse buttons and changes of the current row passed on too, it works like other
/// lists: several selected rows can be dragged, and a single one follows the arrow keys.
class kdr_n_cst_dwsrv_rowselection : public kdr_n_cst_dwsrv {
public:
    /// One row; any rows, each click turns one on or off; or as in other lists, with Ctrl for one and Shift for a
    /// range.
    enum styles { single, multiple, extended };

    int kdr_clicked(long al_row);
    void kdr_lbuttondown() { press(left); }
    void kdr_lbuttonup() { release(); }
    void kdr_rbuttondown(long al_row);
    void kdr_rbuttonup() { release(); }
    int kdr_rowfocuschanged(long al_row);

    /// Select a row as a click does, in the style that is set or in the named one.
    int of_rowselect(long al_row);
    int of_rowselectsingle(long al_row);
    int of_rowselectmulti(long al_row);
    int of_rowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed);
    /// Select a row as the arrow keys do. The first function refuses the extended style, for which the list calls the
    /// second one: Shift selects a range, and Ctrl selects nothing.
    int of_keybrowselect(long al_row);
    int of_keybrowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed);
    /// Carries out the click that has waited until the mouse button was released.
    int of_buttonup();
    int of_invertselection();
    /// Returns the number of selected rows, which replace the first elements of the vector.
    long of_selectedcount(std::vector<long>& al_selectedrows) const;
    /// Whether the selection follows the keys.
    int of_setkeyboard(bool ab_switch);
    int of_getstyle() const { return ii_style; }
    int of_setstyle(int ai_style);

private:
    enum buttons { none, left, right };

    void press(buttons button) { pressed_ = button; }
    void release();
    void select_range(long al_row);
    int go_to(long al_row);

    int ii_style = single;
    bool ib_keyboard = true;
    buttons pressed_ = none;
    long il_prevclickedrow = 0;                       ///< the row whose click waits for the button to be released
    bool ib_prevcntrl = false, ib_prevshift = false;  ///< the keys that were held at that click
    long il_currclickedrow = 0;  ///< the row that was just clicked: when it becomes current, no arrow key has done it
    long il_prevrow = 0, il_prevrowcount = 0;
    long il_anchorrow = 0;  ///< where a range begins; 0 before the first click
};
