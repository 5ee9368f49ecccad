/*
 * Binds a date picker to its window handle, reports Enter as an event and turns the picked date
 * into text. The three text functions share one helper and differ only in their format.
 */
#include "zu_base/datetime/uo_comctl_datetime.h"

#include "host/keys/key_code.h"
#include "host/value/text.h"
#include "host/window/handle.h"

uo_comctl_datetime::uo_comctl_datetime(host::container& parent, const host::design& placed)
    : date_picker{parent, host::design{.width = 507, .height = 100}.with(placed)} {
    iuodatetime.of_sethandle(host::handle(*this));
    ue_keydown.extend([this](int key, unsigned long) {
        const bool done = key == host::key_enter && entered.scripted() && !refused();
        if (done)
            entered();
        return done;
    });
}

void uo_comctl_datetime::of_setdate(const QString& ls_rq) {
    of_setdate(host::date(ls_rq));
}

static QString text_of(const date_picker_ref& picker, const QString& format) {
    // A reference that was never set ends here. One whose picker is gone passes this test but
    // yields an invalid date below, and so gives the same text as a picker without a date.
    if (picker.is_null())
        return "";
    const QDateTime picked = picker ? picker->of_getdate() : QDateTime{};
    return picked.isValid() ? picked.toString(format) : "[NONE]";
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
