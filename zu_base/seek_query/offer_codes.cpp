/*
 * Copies the code table of a list's column into the values of a cell. A column that is unknown or
 * has no codes leaves the cell untouched, so the caller has to clear what an earlier column left
 * there.
 */
#include "zu_base/seek_query/offer_codes.h"

bool offer_codes(host::data_window& cells, const QString& cell, const host::data_window& list, const QString& column) {
    const int number = list.layout().column_number(column);
    const auto style = list.property(column + ".edit.style");
    const bool coded = style == "ddlb" || style == "dddw" || style == "radiobuttons" ||
                       list.property(column + ".edit.codetable") == "yes";
    if (number == 0 || !coded)
        return false;
    cells.set_property(cell + ".values", host::code_values(list.code_table(number)));
    cells.set_property(cell + ".ddlb.allowedit", "yes");
    cells.set_property(cell + ".ddlb.vscrollbar", "yes");
    return true;
}
