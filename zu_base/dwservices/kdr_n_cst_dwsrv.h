#pragma once

#include "host/object/object.h"

class kdr_u_dw;

/// One feature of one list: the list makes it when the feature is switched on and passes the matching events to it.
class kdr_n_cst_dwsrv : public host::object {
public:
    /// What the functions of services give.
    static constexpr int success = 1, no_action = 0, failure = -1;
    /// How column names are shown.
    enum column_names { by_name, by_dbname, by_header };

    int of_setrequestor(host::ref<kdr_u_dw> adw_requestor);
    int of_setcolumnnamesource(int ai_colsource);

protected:
    static constexpr QStringView header_suffix = u"_t";  ///< the header text of column `phone` is `phone_t`

    host::ref<kdr_u_dw> idw_requestor;
    int ii_source = by_name;
};
