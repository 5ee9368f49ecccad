/*
 * Keeps the sheet's layout when the window changes size: opening measures the room that the pages
 * leave at the right and at the bottom, and every resize gives the pages and the lower frame the
 * size that leaves that room again.
 */
#include "kerv_1/frame/w_sheet.h"

w_sheet::operation::operation(host::container& parent, const host::design& placed, const QString& picture)
    : uo_commandbutton{parent, host::design{.x = 110, .width = 366, .height = 96}.with(placed), pale_button(picture)} {}

w_sheet::pages::pages(host::container& parent, const host::design& placed)
    : tab{parent, placed, {.boldselectedtext = true}} {}

w_sheet::w_sheet() : w_taskbar_sheet{{.title = "权限管理", .backcolor = host::white}} {
    invo_tab.of_register(tab_1);
    open.extend([this] {
        il_gapx = width() - tab_1.x() - tab_1.width();
        il_gapy = height() - tab_1.y() - tab_1.height();
    });
    // The lower frame has its own y but shares the bottom gap of the pages, so both end at the
    // same height.
    resize.extend([this] {
        tab_1.set_size(width() - tab_1.x() - il_gapx, height() - tab_1.y() - il_gapy);
        gb_op_2.set_height(height() - gb_op_2.y() - il_gapy);
    });
}
