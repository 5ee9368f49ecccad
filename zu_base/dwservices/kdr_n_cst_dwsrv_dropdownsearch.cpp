/*
 * Completes typing in drop-down columns. of_register collects the columns that qualify; when the
 * focus changes, kdr_itemfocuschanged decides whether the new field is one of them, and
 * kdr_editchanged relies on that flag and on the text remembered in is_textprev before it searches
 * for an entry with entry_beginning.
 */
#include "zu_base/dwservices/kdr_n_cst_dwsrv_dropdownsearch.h"

#include "host/datawindow/syntax.h"
#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv_dropdownsearch::of_register() {
    const int columns = idw_requestor->property("DataWindow.Column.Count").toInt();
    for (int column = 1; column <= columns; ++column) {
        const QString name = idw_requestor->property(QString{"#%1.Name"}.arg(column));
        const QString style = idw_requestor->property(name + ".Edit.Style");
        if (style == "dddw") {
            const auto* child = idw_requestor->child(name);
            if (!child)
                return failure;
            // The search applies lower() and left() to the displayed column, so only one of a text
            // type is registered.
            const QString shown = idw_requestor->property(name + ".dddw.displaycolumn");
            if (child->property(shown + ".coltype").contains("char"))
                istr_columns += name;
        } else if (style == "ddlb") {
            istr_columns += name;
        }
    }
    return static_cast<int>(istr_columns.size());
}

int kdr_n_cst_dwsrv_dropdownsearch::of_searchitem(const QString& as_column) const {
    // indexOf gives -1 for an unregistered column, which becomes 0.
    return as_column.trimmed().isEmpty() ? failure : static_cast<int>(istr_columns.indexOf(as_column)) + 1;
}

void kdr_n_cst_dwsrv_dropdownsearch::kdr_itemfocuschanged(long al_row, const host::dwobject& adwo_obj) {
    ib_performsearch = al_row > 0 && of_searchitem(adwo_obj.name) > 0;
    is_textprev = ib_performsearch ? idw_requestor->edit_text() : "";
}

int kdr_n_cst_dwsrv_dropdownsearch::kdr_editchanged(const host::dwobject& adwo_obj, const QString& as_data) {
    if (!ib_performsearch)
        return 0;
    const auto typed = static_cast<int>(as_data.size());
    // With "Ber" typed and "Berlin" completed, is_textprev holds "Ber". Deleting the selected
    // "lin" gives "Ber" again: the texts are equal, so it isn't completed straight back. Clearing
    // is_textprev lets the next key complete again.
    if (typed < is_textprev.size() || as_data.compare(is_textprev, Qt::CaseInsensitive) == 0) {
        is_textprev = "";
        return 0;
    }
    is_textprev = as_data;
    const QString found = entry_beginning(adwo_obj.name, as_data);
    if (found.isEmpty()) {
        idw_requestor->select_text(typed, typed);
        return 1;
    }
    // The completed part is selected, so that the next key replaces it.
    idw_requestor->set_edit_text(found);
    // For "Ber" and "Berlin" this selects 3 characters from position 4.
    idw_requestor->select_text(typed + 1, static_cast<int>(found.size()) - typed);
    return 0;
}

QString kdr_n_cst_dwsrv_dropdownsearch::entry_beginning(const QString& column, const QString& typed) const {
    if (const auto* child = idw_requestor->child(column)) {
        const QString shown = idw_requestor->property(column + ".dddw.displaycolumn");
        // Typing "Be" where the drop-down displays city gives left(lower(city), 2) = 'be';
        // lowering both sides makes the case irrelevant.
        const QString begins = QString{"left(lower(%1), %2) = "}.arg(shown).arg(typed.size());
        const long row = child->find(begins + host::quoted(typed.toLower()), 1, child->row_count());
        return row > 0 ? child->item_text(row, shown) : "";
    }
    for (const auto& entry : idw_requestor->code_table(idw_requestor->layout().column_number(column)))
        if (entry.shown.startsWith(typed, Qt::CaseInsensitive))
            return entry.shown;
    return "";
}
