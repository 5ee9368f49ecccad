/*
 * Sorts the list when a column's header text is clicked. kdr_clicked derives the column from the
 * header's name, builds a sort expression and hands it to of_setsort and then to of_sort, since
 * setting the order alone moves no rows. The direction isn't stored here but read from the order
 * in force.
 */
#include "zu_base/dwservices/kdr_n_cst_dwsrv_sort.h"

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv_sort::kdr_clicked(const host::dwobject& adwo_obj) {
    if (!ib_columnheadersort || adwo_obj.name == "datawindow" || adwo_obj.band != "header")
        return no_action;
    if (!adwo_obj.name.endsWith(header_suffix))
        return failure;
    const QString column = adwo_obj.name.chopped(header_suffix.size());
    if (column.trimmed().isEmpty())
        return failure;

    const bool by_text = ib_displayvalues && of_usesdisplayvalue(column);
    const QString key = by_text ? "LookUpDisplay(" + column + ")" : column, ascending = key + " A";
    const bool turns = idw_requestor && idw_requestor->property("datawindow.table.sort") == ascending;
    // A click on phone_t gives "phone A", or "phone D" if "phone A" is already the order. After
    // "phone D" the comparison fails, and "phone A" comes again.
    const int accepted = of_setsort(turns ? key + " D" : ascending);
    if (accepted < 0)
        return accepted;
    const int sorted = of_sort();
    return sorted < 0 ? sorted : success;
}

int kdr_n_cst_dwsrv_sort::of_setsort(const QString& as_format) {
    return idw_requestor ? idw_requestor->set_sort(as_format) : failure;
}

int kdr_n_cst_dwsrv_sort::of_sort() {
    return idw_requestor->sort();
}

bool kdr_n_cst_dwsrv_sort::of_usesdisplayvalue(const QString& as_column) const {
    // Both drop-down styles count at once; for a style such as "edit" the answer depends on the
    // column's edit.CodeTable property.
    const QString style = idw_requestor->describe(as_column + ".Edit.Style").toLower();
    return style == "dddw" || style == "ddlb" ||
           idw_requestor->describe(as_column + "." + style + ".CodeTable").toLower() == "yes";
}
