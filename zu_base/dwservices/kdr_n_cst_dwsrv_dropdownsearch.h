#pragma once

#include <QStringList>

#include "host/datawindow/data_store.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

/// Completes what is typed into a drop-down column with the first entry that begins so.
class kdr_n_cst_dwsrv_dropdownsearch : public kdr_n_cst_dwsrv {
public:
    /// Finds the columns that drop down a list of texts. Returns their number, or -1 when one has no rows to drop down.
    int of_register();
    /// The place of a registered column, from 1; 0 for another, -1 without a name.
    int of_searchitem(const QString& as_column) const;

    void kdr_itemfocuschanged(long al_row, const host::dwobject& adwo_obj);
    /// Returns 1 when no entry begins with the text, else 0.
    int kdr_editchanged(const host::dwobject& adwo_obj, const QString& as_data);

private:
    QString entry_beginning(const QString& column, const QString& typed) const;

    QStringList istr_columns;
    bool ib_performsearch = false;
    QString is_textprev;  ///< the text before: when it gets shorter, something was deleted, and nothing is completed
};
