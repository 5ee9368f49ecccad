#include "zu_base/dwservices/kdr_n_cst_dwsrv_rowselection.h"

#include <algorithm>

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv_rowselection::kdr_clicked(long al_row) {
    return idw_requestor && al_row > 0 ? of_rowselect(al_row) : failure;
}

int kdr_n_cst_dwsrv_rowselection::of_setstyle(int ai_style) {
    if (ai_style < single || ai_style > extended)
        return failure;
    ii_style = ai_style;
    return success;
}

int kdr_n_cst_dwsrv_rowselection::of_rowselect(long al_row) {
    if (al_row < 0)
        return failure;
    return ii_style == single     ? of_rowselectsingle(al_row)
           : ii_style == multiple ? of_rowselectmulti(al_row)
                                  : of_rowselectext(al_row, host::key_down(17), host::key_down(16));
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectsingle(long al_row) {
    idw_requestor->select_row(0, false);
    idw_requestor->select_row(al_row, true);
    return go_to(al_row);
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectmulti(long al_row) {
    idw_requestor->select_row(al_row, !idw_requestor->is_selected(al_row));
    return go_to(al_row);
}

int kdr_n_cst_dwsrv_rowselection::of_rowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed) {
    if (!ab_shiftpressed) {
        il_anchorrow = al_row;
        return ab_cntrlpressed ? of_rowselectmulti(al_row) : of_rowselectsingle(al_row);
    }
    if (!ab_cntrlpressed)
        idw_requestor->select_row(0, false);
    const auto [first, last] = std::minmax({il_anchorrow ? il_anchorrow : al_row, al_row});
    for (long row = first; row <= last; ++row) idw_requestor->select_row(row, true);
    return go_to(al_row);
}

int kdr_n_cst_dwsrv_rowselection::go_to(long al_row) {
    if (idw_requestor->row() != al_row)
        idw_requestor->set_row(al_row);
    return success;
}
