#pragma once

#include "host/datawindow/data_store.h"
#include "zu_base/dwservices/kdr_n_base.h"

/// Rows without a list that shows them. Database errors are reported by the failing call alone.
class kdr_n_ds : public host::data_store, public return_codes {
public:
    kdr_n_ds() {
        retrievestart.extend([this] { return ib_append ? 2 : 0; });
        dberror.extend([] { return 1; });
    }

    /// Whether rows that are read come behind those already there.
    int of_setappend(bool ab_append) {
        ib_append = ab_append;
        return success;
    }

    bool ib_append = false;
};
