/*
 * Asks for a condition, builds it into the SELECT of a list for one retrieval and then puts the
 * old SELECT back. gf_add_where can also be called alone; the changed SELECT then stays.
 */
#include "zu_base/seek_query/gf_set_query.h"

#include "host/window/application.h"
#include "kerv/globals.h"
#include "zu_base/seek_query/select_text.h"
#include "zu_base/seek_query/w_qmv_query.h"

static const char* const select_path = "datawindow.table.select";

void gf_set_query(host::data_window& ad_dw) {
    QString condition;
    host::open<w_qmv_query>(ad_dw, condition);
    // Null ends the query without reading; an empty condition means all rows and has to be
    // confirmed first.
    if (condition.isNull())
        return;
    if (condition.isEmpty() && host::message_box("提示信息", "检索所有记录将占用一段时间，继续吗？",
                                                 host::icon::information, host::buttons::yes_no) == 2)
        return;
    host::show_hour_glass();
    const auto before = ad_dw.property(select_path);
    if (gf_add_where(ad_dw, condition) != 1)
        return void(host::message_box("提示信息", "这个列表不能按条件检索 ..."));
    ad_dw.set_transaction(sqlca);
    ad_dw.trigger(u"ue_retrieve");
    // Without this the next query would add its condition to this one.
    ad_dw.set_property(select_path, before);
    // After a failed read, no rows does not mean that nothing matched.
    if (ad_dw.row_count() == 0 && !ad_dw.read_failed())
        host::message_box("提示信息", "没有符合条件的记录存在！");
}

int gf_add_where(host::data_window& f_dw, const QString& f_where) {
    if (f_where.isEmpty())
        return 1;
    const auto select = with_condition(f_dw.property(select_path), f_where);
    if (select.isNull())
        return -1;
    f_dw.set_property(select_path, select);
    return 1;
}
