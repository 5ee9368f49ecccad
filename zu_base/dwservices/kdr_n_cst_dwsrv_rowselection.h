#pragma once

#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

/// Selects the rows that are clicked, and makes them current.
class kdr_n_cst_dwsrv_rowselection : public kdr_n_cst_dwsrv {
public:
    /// One row; any rows, each click turns one on or off; or as in other lists, with Ctrl for one and Shift for a
    /// range.
    enum styles { single, multiple, extended };

    int kdr_clicked(long al_row);
    int of_rowselect(long al_row);
    int of_getstyle() const { return ii_style; }
    int of_setstyle(int ai_style);

private:
    int of_rowselectsingle(long al_row);
    int of_rowselectmulti(long al_row);
    int of_rowselectext(long al_row, bool ab_cntrlpressed, bool ab_shiftpressed);
    int go_to(long al_row);

    int ii_style = single;
    long il_anchorrow = 0;  ///< where a range begins; 0 before the first click
};
