#pragma once

#include "host/datawindow/data_store.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

/// Sorts by the column whose header is clicked: ascending first, then back and forth.
class kdr_n_cst_dwsrv_sort : public kdr_n_cst_dwsrv {
public:
    /// 1 sorted, 0 no click on a header, negative when refused.
    int kdr_clicked(const host::dwobject& adwo_obj);

    bool of_getcolumnheader() const { return ib_columnheadersort; }
    int of_setcolumnheader(bool ab_switch) {
        ib_columnheadersort = ab_switch;
        return success;
    }
    bool of_getusedisplay() const { return ib_displayvalues; }
    /// Columns that show a text for a code are then sorted by the text.
    int of_setusedisplay(bool ab_usedisplay) {
        ib_displayvalues = ab_usedisplay;
        return success;
    }
    bool of_usesdisplayvalue(const QString& as_column) const;

    int of_setsort(const QString& as_format);
    int of_sort();

private:
    bool ib_columnheadersort = false;
    bool ib_displayvalues = false;
};
