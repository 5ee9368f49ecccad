#pragma once

#include <vector>

#include "host/datawindow/data_store.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

struct gstr_dbccolumns {
    QString s_columnname, s_columndata;
};

/// Keeps what each column shows in the row that was double-clicked.
class kdr_n_cst_dwsrv_doubleclickedlist : public kdr_n_cst_dwsrv {
public:
    int kdr_doubleclicked(long al_row, const host::dwobject& adwo_obj);
    /// Takes the texts of the current row; returns their number, or -1 when no column can be entered.
    int of_register();

    std::vector<gstr_dbccolumns> istr_dbccolumns;
};
