#pragma once

#include "host/object/object.h"
#include "host/window/date_picker.h"

/// The date picker of the windows: a short date with a drop-down calendar, never empty.
class uo_comctl_datetime : public host::date_picker {
public:
    uo_comctl_datetime(host::container& parent, const host::design& placed)
        : date_picker{parent, host::design{.width = 507, .height = 100}.with(placed)} {}

    QDateTime of_getdate() const { return picked(); }
    // A value that is no date leaves the picker as it is.
    void of_setdate(const QDateTime& ldt_rq) { set_picked(ldt_rq); }
    void of_setdate(QDate ld_rq) { set_picked(ld_rq.startOfDay()); }
    void of_setdate(QTime lt_time) { set_picked({QDate{1900, 1, 1}, lt_time}); }
    /// "2024-01-05" or "20240105".
    void of_setdate(const QString& ls_rq);
};

using date_picker_ref = host::ref<uo_comctl_datetime>;

// The picked date as text; "[NONE]" when the window of the picker is gone, "" without a picker.
QString f_getdata(date_picker_ref auodatetime);      ///< 2024-01-05
QString f_getyyyymmdd(date_picker_ref auodatetime);  ///< 20240105
QString f_getyyyy(date_picker_ref auodatetime);      ///< 202401
