#pragma once

#include <vector>

#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

/// Selects the rows that are clicked, and makes them current.
///
/// The list passes its clicks on. Whoever passes mouse buttons and changes of the current row on too has it as in other
/// lists: rows that are selected can be pressed without losing the others, and one row alone follows the keys.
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

    /// As a click selects it, in the style that is set or in the one of the name.
    int of_rowselect(long al_row);
    int of_rowselectsingle(long al_row);
    int of_rowselectmulti(long al_row);
    int of_rowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed);
    /// As the keys do that make it current. Those of the extended style have to be asked for: Shift selects a range,
    /// and Ctrl selects nothing.
    int of_keybrowselect(long al_row);
    int of_keybrowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed);
    /// Carries out the click that waited for the button.
    int of_buttonup();
    int of_invertselection();
    /// Their number; the rows go to the beginning of the list.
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
    long il_prevclickedrow = 0;                       ///< its click waits for the button to be released
    bool ib_prevcntrl = false, ib_prevshift = false;  ///< the keys that were held then
    long il_currclickedrow = 0;  ///< the change of the current row that follows is no work of the keys
    long il_prevrow = 0, il_prevrowcount = 0;
    long il_anchorrow = 0;  ///< where a range begins; 0 before the first click
};
