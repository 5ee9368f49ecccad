#pragma once

#include "host/window/date_picker.h"
#include "zu_base/datetime/control_by_handle.h"

/// Controls a date picker through its handle; copies control the same one. Values are whole seconds, "no value" is a
/// null one. Without an open picker the functions return null, false or -1.
class nvo_comctl_datetime : public control_by_handle<host::date_picker> {
public:
    // Styles of a new picker; they add up.
    static constexpr long dts_shortdateformat = 0, dts_updown = 1, dts_shownone = 2, dts_longdateformat = 4,
                          dts_timeformat = 9;
    // Areas of the calendar.
    static constexpr int mcsc_background = 0, mcsc_text = 1, mcsc_titlebk = 2, mcsc_titletext = 3, mcsc_monthbk = 4,
                         mcsc_trailingtext = 5;
    // The limits of a range; both add up.
    static constexpr long gdtr_min = 1, gdtr_max = 2;

    /// Makes a picker on a window or user object, unless there is one already; its handle, or 0. In pixels.
    long of_create(long alparent, long alstyle, int alx, int aly, int alwidth, int alheight);

    using control_by_handle::of_getdatetime;
    QDateTime of_getdatetime() const;
    /// Only a picker made with dts_shownone takes "no value".
    bool of_setdatetime(const QDateTime& adtdatetime);
    /// Returns which limits there are: the sum of `gdtr_min` and `gdtr_max`.
    long of_getrange(QDateTime& adtmin, QDateTime& adtmax) const;
    bool of_setrange(const QDateTime& adtmin, const QDateTime& adtmax);
    bool of_setformat(const QString& asformat);
    bool of_setmcolor(int icolor, host::colour lrgb);
    host::colour of_getmcolor(int icolor) const;
};
