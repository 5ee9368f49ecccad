#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv::of_setrequestor(host::ref<kdr_u_dw> adw_requestor) {
    if (!adw_requestor)
        return failure;
    idw_requestor = adw_requestor;
    return success;
}

int kdr_n_cst_dwsrv::of_setcolumnnamesource(int ai_colsource) {
    if (ai_colsource < by_name || ai_colsource > by_header)
        return failure;
    ii_source = ai_colsource;
    return success;
}
