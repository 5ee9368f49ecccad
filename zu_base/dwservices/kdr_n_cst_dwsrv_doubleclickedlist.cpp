/*
 * Copies the name and text of each column of the current row into istr_dbccolumns after a
 * double-click on a detail row. The text is read from the column being edited, so of_register
 * makes the columns current one after another, and the last one stays current.
 */
#include "zu_base/dwservices/kdr_n_cst_dwsrv_doubleclickedlist.h"

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv_doubleclickedlist::kdr_doubleclicked(long al_row, const host::dwobject& adwo_obj) {
    if (adwo_obj.name == "datawindow" || adwo_obj.band != "detail" || al_row == 0)
        return no_action;
    return of_register() == failure ? no_action : success;
}

int kdr_n_cst_dwsrv_doubleclickedlist::of_register() {
    const auto columns = idw_requestor->property("DataWindow.Column.Count").toULong();
    for (std::size_t i = 0; i < columns; ++i) {
        idw_requestor->set_column(static_cast<int>(i) + 1);
        const QString name = idw_requestor->column_name();
        if (name.isEmpty())
            return failure;
        // Entries are reused, so a second double-click overwrites the texts of the first.
        if (istr_dbccolumns.size() == i)
            istr_dbccolumns.emplace_back();
        istr_dbccolumns[i] = {name, idw_requestor->edit_text()};
    }
    return static_cast<int>(istr_dbccolumns.size());
}
