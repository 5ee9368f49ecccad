#pragma once

#include <memory>

#include "host/datawindow/data_window.h"
#include "zu_base/dwservices/kdr_n_cst_dwsrv_sort.h"

/// The list and entry grid of the system: bound to `sqlca`, sorted by a click on a header, and its database errors go
/// to f_listdberror. Lists of documents and goods bind `sqlca2` in their own constructor.
class kdr_u_dw : public host::data_window {
public:
    kdr_u_dw(host::container& parent, const host::design& placed);

    /// 1 made or removed, 0 nothing to do.
    int of_setsort(bool ab_switch);
    /// Striped rows in one of six pairs of colours; any other number changes nothing.
    void of_setrowcolor(int ai_color);

    std::unique_ptr<kdr_n_cst_dwsrv_sort> inv_kdr_sort;
};
