#pragma once

#include "host/object/object.h"
#include "host/window/date_picker.h"
#include "zu_base/datetime/nvo_comctl_datetime.h"

/// The date picker of the windows: a short date with a drop-down calendar, never empty unless it is made optional.
class uo_comctl_datetime : public host::date_picker {
public:
    uo_comctl_datetime(host::container& parent, const host::design& placed);

    host::event<> entered{*this, "entered"};  ///< Enter was pressed, and what was typed is a date

    void of_getobject(nvo_comctl_datetime& auodatetimepicker) const { auodatetimepicker = iuodatetime; }

    QDateTime of_getdate() const { return iuodatetime.of_getdatetime(); }
    void of_getdate(QDateTime& ldt_rq) const { ldt_rq = of_getdate(); }
    void of_getdate(QDate& ld_rq) const { ld_rq = of_getdate().date(); }
    void of_getdate(QTime& lt_rq) const { lt_rq = of_getdate().time(); }
    void of_getdate(QString& ls_date) const { ls_date = of_getdate().toString("yyyyMMdd"); }

    // A value that is no date leaves the picker as it is.
    void of_setdate(const QDateTime& ldt_rq) { iuodatetime.of_setdatetime(ldt_rq); }
    void of_setdate(QDate ld_rq) { of_setdate(ld_rq.startOfDay()); }
    void of_setdate(QTime lt_time) { of_setdate(QDateTime{lt_time.isValid() ? QDate{1900, 1, 1} : QDate{}, lt_time}); }
    /// "2024-01-05" or "20240105".
    void of_setdate(const QString& ls_rq);

private:
    nvo_comctl_datetime iuodatetime;
};

using date_picker_ref = host::ref<uo_comctl_datetime>;

// The picked date as text; "[NONE]" when the window of the picker is gone, "" without a picker.
QString f_getdata(date_picker_ref auodatetime);      ///< 2024-01-05
QString f_getyyyymmdd(date_picker_ref auodatetime);  ///< 20240105
QString f_getyyyy(date_picker_ref auodatetime);      ///< 202401
