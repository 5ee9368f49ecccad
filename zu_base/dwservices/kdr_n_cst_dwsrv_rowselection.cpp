/*
 * Turns mouse and key events into selected rows. A click goes from kdr_clicked through
 * of_rowselect to the function of the style in force, which usually ends in go_to to make the row
 * current. A change of the current row goes through kdr_rowfocuschanged to of_keybrowselect,
 * unless a click or a deletion caused it. In the extended style a press may only be noted, with
 * its keys, for release to carry out later; ranges start at il_anchorrow, which mouse and keys
 * share.
 */
#include "zu_base/dwservices/kdr_n_cst_dwsrv_rowselection.h"

#include <algorithm>

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv_rowselection::kdr_clicked(long al_row) {
    if (!idw_requestor || al_row < 1)
        return failure;
    // Noted before the selection, because go_to may lead to kdr_rowfocuschanged, which has to
    // recognise the click.
    il_currclickedrow = al_row;
    return of_rowselect(al_row);
}

void kdr_n_cst_dwsrv_rowselection::kdr_rbuttondown(long al_row) {
    // The button must be known first: of_rowselectext decides by pressed_.
    press(right);
    kdr_clicked(al_row);
}

void kdr_n_cst_dwsrv_rowselection::release() {
    // Cleared first, or of_rowselectext would put a waiting click off again.
    press(none);
    of_buttonup();
}

int kdr_n_cst_dwsrv_rowselection::kdr_rowfocuschanged(long al_row) {
    if (!idw_requestor)
        return failure;
    const long rows = idw_requestor->row_count();
    // Deleting row 5 of 10 makes row 4 current with 9 rows left: one row up and one row fewer, so
    // the move isn't taken for an arrow key.
    const bool deleted = al_row == 0 || ((al_row == il_prevrow - 1 || al_row == 1) && rows == il_prevrowcount - 1);
    const bool clicked = al_row == il_currclickedrow;
    const int result = ib_keyboard && !deleted && !clicked ? of_keybrowselect(al_row) : success;
    // Spent after one change, so that reaching the same row later by key counts as a key.
    il_currclickedrow = 0;
    il_prevrow = al_row;
    il_prevrowcount = rows;
    return result;
}

int kdr_n_cst_dwsrv_rowselection::of_setkeyboard(bool ab_switch) {
    ib_keyboard = ab_switch;
    return success;
}

int kdr_n_cst_dwsrv_rowselection::of_setstyle(int ai_style) {
    if (ai_style < single || ai_style > extended)
        return failure;
    ii_style = ai_style;
    return success;
}

int kdr_n_cst_dwsrv_rowselection::of_rowselect(long al_row) {
    // 17 is the Windows key code of Ctrl and 16 that of Shift.
    return ii_style == single     ? of_rowselectsingle(al_row)
           : ii_style == multiple ? of_rowselectmulti(al_row)
                                  : of_rowselectext(al_row, host::key_down(17), host::key_down(16));
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectsingle(long al_row) {
    if (!idw_requestor || al_row < 0)
        return failure;
    idw_requestor->select_row(0, false);
    idw_requestor->select_row(al_row, true);
    return go_to(al_row);
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectmulti(long al_row) {
    if (!idw_requestor || al_row < 0)
        return failure;
    idw_requestor->select_row(al_row, !idw_requestor->is_selected(al_row));
    return go_to(al_row);
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed) {
    if (!idw_requestor || al_row < 0)
        return failure;
    const bool plain = !ab_cntrlpressed && !ab_shiftpressed, selected = idw_requestor->is_selected(al_row);
    // Pressing a selected row may begin to drag the selection, so the click waits until the button is released.
    if ((pressed_ != none && ab_cntrlpressed && !ab_shiftpressed) || (selected && pressed_ == left && plain)) {
        // of_buttonup repeats the call with these values; until then the selection stays
        // unchanged.
        il_prevclickedrow = al_row;
        ib_prevcntrl = ab_cntrlpressed;
        ib_prevshift = ab_shiftpressed;
        return success;
    }
    il_prevclickedrow = 0;
    // A plain right press on a selected row keeps the whole selection.
    if (selected && pressed_ == right && plain)
        return success;
    if (ab_shiftpressed) {
        if (!ab_cntrlpressed)
            idw_requestor->select_row(0, false);
        // The anchor stays where it is: from anchor 3, Shift on row 7 selects 3 to 7, and Shift on
        // row 1 after that selects 1 to 3.
        select_range(al_row);
        return go_to(al_row);
    }
    il_anchorrow = al_row;
    return ab_cntrlpressed ? of_rowselectmulti(al_row) : of_rowselectsingle(al_row);
}

int kdr_n_cst_dwsrv_rowselection::of_keybrowselect(long al_row) {
    return ii_style == single ? of_rowselectsingle(al_row) : failure;
}

int kdr_n_cst_dwsrv_rowselection::of_keybrowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed) {
    if (!idw_requestor || al_row < 1)
        return failure;
    il_prevclickedrow = 0;
    if (ab_shiftpressed) {
        idw_requestor->select_row(0, false);
        select_range(al_row);
    } else if (!ab_cntrlpressed) {
        il_anchorrow = al_row;
        return of_rowselectsingle(al_row);
    }
    return go_to(al_row);
}

void kdr_n_cst_dwsrv_rowselection::select_range(long al_row) {
    const host::painting_off still{idw_requestor->widget()};
    // The braces matter: this form of minmax returns copies, while the one with two arguments
    // would return references to a temporary.
    const auto [first, last] = std::minmax({il_anchorrow ? il_anchorrow : al_row, al_row});
    for (long row = first; row <= last; ++row) idw_requestor->select_row(row, true);
}

int kdr_n_cst_dwsrv_rowselection::of_buttonup() {
    if (!idw_requestor)
        return failure;
    const long row = std::exchange(il_prevclickedrow, 0);
    return ii_style == extended && row > 0 ? of_rowselectext(row, ib_prevcntrl, ib_prevshift) : success;
}

int kdr_n_cst_dwsrv_rowselection::of_invertselection() {
    if (!idw_requestor)
        return failure;
    const host::painting_off still{idw_requestor->widget()};
    for (long row = 1; row <= idw_requestor->row_count(); ++row)
        idw_requestor->select_row(row, !idw_requestor->is_selected(row));
    return success;
}

long kdr_n_cst_dwsrv_rowselection::of_selectedcount(std::vector<long>& al_selectedrows) const {
    if (!idw_requestor)
        return failure;
    std::size_t count = 0;
    for (long row = 0; (row = idw_requestor->selected_row(row)) > 0; ++count) {
        // The vector only grows: with 5 old elements and 2 selected rows it keeps its size, so
        // callers must go by the returned count.
        al_selectedrows.resize(std::max(al_selectedrows.size(), count + 1));
        al_selectedrows[count] = row;
    }
    return static_cast<long>(count);
}

int kdr_n_cst_dwsrv_rowselection::go_to(long al_row) {
    if (idw_requestor->row() != al_row)
        idw_requestor->set_row(al_row);
    return success;
}
