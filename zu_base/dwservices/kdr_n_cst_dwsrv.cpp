/*
 * Keeps the data window that a service works for and its source of column names; both setters
 * answer bad input with failure and keep the old value.
 */
#include "zu_base/dwservices/kdr_n_cst_dwsrv.h"

#include "zu_base/dwservices/kdr_u_dw.h"

int kdr_n_cst_dwsrv::of_setrequestor(host::ref<kdr_u_dw> adw_requestor) {
    if (!adw_requestor)
        return failure;
    idw_requestor = adw_requestor;
    return success;
}

int kdr_n_cst_dwsrv::of_setcolumndisplaynamestyle(int ai_coldisplaynamestyle) {
    if (ai_coldisplaynamestyle < by_name || ai_coldisplaynamestyle > by_header)
        return failure;
    ii_source = ai_coldisplaynamestyle;
    return success;
}
