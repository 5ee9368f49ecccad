#include "zu_base/datetime/uo_comctl_datetime.h"

#include "host/value/text.h"

void uo_comctl_datetime::of_setdate(const QString& ls_rq) {
    const bool together = ls_rq.size() == 8;
    of_setdate(host::date(together ? ls_rq.left(4) + "-" + ls_rq.mid(4, 2) + "-" + ls_rq.mid(6) : ls_rq));
}

static QString text_of(const date_picker_ref& picker, const QString& format) {
    if (picker.is_null())
        return "";
    return picker ? picker->of_getdate().toString(format) : "[NONE]";
}

QString f_getdata(date_picker_ref auodatetime) {
    return text_of(auodatetime, "yyyy-MM-dd");
}
QString f_getyyyymmdd(date_picker_ref auodatetime) {
    return text_of(auodatetime, "yyyyMMdd");
}
QString f_getyyyy(date_picker_ref auodatetime) {
    return text_of(auodatetime, "yyyyMM");
}
