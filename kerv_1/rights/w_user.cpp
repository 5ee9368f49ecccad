/*
 * Lets operators be added, deleted and saved in the list that the base sheet retrieves. The
 * buttons change only the rows in dw_1, and save() writes them all in one update. Until then
 * unsaved() reports them, which the base sheet uses on closing and before it reads the list again.
 */
#include "kerv_1/rights/w_user.h"

#include "host/database/operation.h"
#include "host/window/application.h"
#include "kerv/globals.h"

w_user::w_user() : operator_sheet{"操作用户"} {
    resize.extend([this] { dw_1.set_width(width() - dw_1.x() - 73); });
    cb_insert.clicked.extend([this] {
        const long row = dw_1.insert_row();
        dw_1.scroll_to_row(row);
        dw_1.set_row(row);
        dw_1.set_column(1);
        dw_1.set_focus();
    });
    cb_delete.clicked.extend([this] { dw_1.delete_row(dw_1.choose_row()); });
    cb_save.clicked.extend([this] { save(); });
}

bool w_user::unsaved() {
    // Text that is not accepted counts as unsaved too, so a half-typed entry is not dropped
    // silently.
    return dw_1.accept_text() != 1 || dw_1.modified_count() + dw_1.deleted_count() > 0;
}

void w_user::save() {
    if (!dw_1.accept_aloud("提示"))
        return;
    // Rows that were added and left empty are not saved.
    for (long row = dw_1.row_count(); row > 0; --row)
        if (dw_1.item_text(row, u"u_id").isEmpty())
            dw_1.delete_row(row);
    // Checked only after the empty rows are gone, so a list with nothing but empty additions ends
    // here without a message.
    if (dw_1.modified_count() + dw_1.deleted_count() == 0)
        return;
    host::operation saved{sqlca, sqlca2};
    saved.set_title("警告!");
    saved.step("数据保存失败！\r\n有可能是输入的记录重复，请检查！", [&] { return dw_1.update() == 1; });
    if (saved.finish())
        host::message_box("提示", "数据保存成功!");
}
