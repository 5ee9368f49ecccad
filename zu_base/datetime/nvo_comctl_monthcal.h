#pragma once

#include "host/window/month_calendar.h"
#include "zu_base/datetime/control_by_handle.h"

/// Controls a month calendar through its handle; copies control the same one. Without an open calendar the functions
/// return null, false, 0 or -1.
class nvo_comctl_monthcal : public control_by_handle<host::month_calendar> {
public:
    // Styles of a new calendar; they add up.
    static constexpr long mcs_multiselect = 2, mcs_weeknumbers = 4;
    // The limits of a range; both add up.
    static constexpr long gdtr_min = 1, gdtr_max = 2;
    // Areas that can be coloured.
    static constexpr long mcsc_background = 0, mcsc_text = 1, mcsc_titlebk = 2, mcsc_titletext = 3, mcsc_monthbk = 4,
                          mcsc_trailingtext = 5;
    // What of_hittest finds.
    static constexpr long mcht_next = 0x1000000, mcht_prev = 0x2000000, mcht_nowhere = 0, mcht_titlebk = 0x10000,
                          mcht_titlebtnnext = mcht_titlebk + mcht_next + 3,
                          mcht_titlebtnprev = mcht_titlebk + mcht_prev + 3, mcht_calendardate = 0x20001,
                          mcht_calendardatenext = mcht_calendardate + mcht_next,
                          mcht_calendardateprev = mcht_calendardate + mcht_prev, mcht_calendarday = 0x20002,
                          mcht_calendarweeknum = 0x20003;

    /// Makes a calendar of the least size on a window or user object, unless there is one already; its handle, or 0. In
    /// pixels.
    long of_create(long alparent, long alstyle, int alx, int aly);

    // One date; refused by a calendar of several.
    QDateTime of_getcursel() const;
    bool of_setcursel(const QDateTime& adtselected);
    // Several days in a row; refused by a calendar of one date.
    long of_getmaxselcount() const;
    bool of_setmaxselcount(long almaxselcount);
    void of_getselrange(QDateTime& adtstart, QDateTime& adtend) const;
    bool of_setselrange(const QDateTime& adtstart, const QDateTime& adtend);

    /// The number of months on display, with those before and after of which some days are seen.
    long of_getmonthrange() const;
    /// There are no calendars with marked days.
    bool of_setdaystate() { return false; }
    bool of_getminreqrect(long& alleft, long& altop, long& alright, long& albottom) const;  ///< pixels
    /// A null date is that of the clock.
    void of_settoday(const QDateTime& adttoday);
    QDateTime of_gettoday() const;
    /// What lies 100 pixels right of the upper left corner, and 100 below it.
    long of_hittest() const;
    void of_setcolor(long alarea, host::colour alcolor);
    host::colour of_getcolor(long alarea) const;
    // From 0 = Monday; -1 when it was never set.
    void of_setfirstdayofweek(long alday);
    long of_getfirstdayofweek() const;
    void of_getrange(QDateTime& adtmin, QDateTime& adtmax) const;
    /// Sets the limits that algdtr names, and takes the others away.
    bool of_setrange(long algdtr, const QDateTime& adtmin, const QDateTime& adtmax);
    // The months that one click on an arrow moves.
    long of_getmonthdelta() const;
    void of_setmonthdelta(long aldelta);
};
