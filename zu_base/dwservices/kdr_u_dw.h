#pragma once

#include <memory>

#include "host/datawindow/data_window.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv_doubleclickedlist.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv_dropdownsearch.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv_rowselection.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv_sort.h"

/// The list and entry grid of the system: bound to `sqlca` and sorted by a click on a header. When its rows can't be
/// read it says so in their place, without a message box. Lists of documents and goods bind `sqlca2` in their own
/// constructor.
class kdr_u_dw : public host::data_window, public return_codes {
public:
    kdr_u_dw(host::container& parent, const host::design& placed, const host::data_design& own = {});

    // Each function switches a service of the list on or off; only sorting is on from the start. 1 = switched, 0 = it
    // was so already.
    int of_setsort(bool ab_switch);
    int of_setrowselect(bool ab_switch);
    int of_setdropdownsearch(bool ab_switch);
    int of_setdoubleclickedlist(bool ab_switch);

    int of_setupdateable(bool ab_isupdateable) {
        ib_isupdateable = ab_isupdateable;
        return success;
    }
    /// Reads the rows that a column drops down.
    long retrieve_child(QStringView column, std::initializer_list<host::value> arguments);
    /// Moves the focus to a field of the current row and selects its text. A field with a refused text keeps the focus.
    void turn_to(QStringView column);
    /// The current row, for a button that does something with it. When there are rows but none is current, a message
    /// asks for one, and 0 is returned; `what` is what the message calls the rows.
    long chosen_row(const QString& what);
    /// Paints the rows as stripes in one of six pairs of colours; any other number changes nothing.
    void of_setrowcolor(int ai_color);
    /// Shows in the window's help line which rows are seen, and how many there are.
    void kdr_displayrows(host::window& aw_parentwindow);

    host::event<unsigned long, int, int>& kdr_mousemove = ue_mousemove;

    std::unique_ptr<kdr_n_cst_dwsrv_sort> inv_kdr_sort;
    std::unique_ptr<kdr_n_cst_dwsrv_rowselection> inv_kdr_rowselect;
    std::unique_ptr<kdr_n_cst_dwsrv_dropdownsearch> inv_kdr_dropdownsearch;
    std::unique_ptr<kdr_n_cst_dwsrv_doubleclickedlist> inv_kdr_doubleclickedlist;
    int ii_ddsnotfound = 0;  ///< 1 when no entry of the drop-down begins with what was typed last
    bool ib_isupdateable = true;
};
