#include "kerv_1/rights/operator_sheet.h"

#include "kerv/globals.h"

operator_sheet::operator_sheet(const QString& title)
    : w_taskbar_sheet{{.width = 4650, .height = 2380, .title = title, .backcolor = host::white}} {
    st_title.set_text(title);
    open.extend([this] { dw_1.retrieve_child(u"u_id", {li_company_id, li_store_id}); });
    // Both sheets show the same operators: the other one may have changed them.
    activate.extend([this] {
        if (!unsaved())
            dw_1.retrieve();
    });
    closequery.extend([this] { return keeps(); });
    resize.extend([this] {
        dw_1.set_height(height() - dw_1.y() - 144);
        gb_op_2.set_height(height() - gb_op_2.y() - 139);
    });
}
