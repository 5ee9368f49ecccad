#pragma once

#include "zu_base/dwservices/kdr_n_base.h"

class kdr_u_dw;

/// One feature of one list: the list makes it when the feature is switched on and passes the matching events to it.
class kdr_n_cst_dwsrv : public kdr_n_base {
public:
    /// How column names are shown.
    enum column_names { by_name, by_dbname, by_header };

    int of_setrequestor(host::ref<kdr_u_dw> adw_requestor);
    int of_setcolumndisplaynamestyle(int ai_coldisplaynamestyle);
    int of_setcolumnnamesource(int ai_colsource) { return of_setcolumndisplaynamestyle(ai_colsource); }

protected:
    static constexpr QStringView header_suffix = u"_t";  ///< the header text of column `phone` is `phone_t`

    host::ref<kdr_u_dw> idw_requestor;
    int ii_source = by_name;
};
