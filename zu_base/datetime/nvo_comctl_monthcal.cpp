/*
 * Controls a month calendar through its handle, looked up again with shown() on each call; without
 * a calendar, getters return a neutral value and setters do nothing. most_days() splits the
 * selection methods in two: at 0 of_getcursel() and of_setcursel() work on a single day, above 0
 * of_getselrange() and of_setselrange() work on a range. Dates go out as midnight of the day, and
 * the time in a given QDateTime is dropped.
 */
#include "zu_base/datetime/nvo_comctl_monthcal.h"

// An invalid day has to stay a null QDateTime, since callers read that as "no date".
static QDateTime start_of(QDate day) {
    return day.isValid() ? QDateTime{day, QTime{0, 0}} : QDateTime{};
}

static bool is_area(long alarea) {
    return alarea >= nvo_comctl_monthcal::mcsc_background && alarea <= nvo_comctl_monthcal::mcsc_trailingtext;
}

long nvo_comctl_monthcal::of_create(long alparent, long alstyle, int alx, int aly) {
    if (shown())
        return of_gethandle();
    auto* made = make(alparent, alx, aly);
    if (!made)
        return 0;
    // Decides the kind of selection for good: of_setmaxselcount() can change the 7 later, but
    // refuses to turn a single-day calendar into one for ranges or back.
    if (alstyle & mcs_multiselect)
        made->set_most_days(7);
    if (alstyle & mcs_weeknumbers)
        made->show_week_numbers();
    // The least size is in pixels and the control is sized in units. It is asked for after the
    // week numbers are switched on, so that they can count towards it.
    const QSize least = made->least_size();
    made->set_size(host::x_to_units(least.width()), host::y_to_units(least.height()));
    return of_gethandle();
}

// Null for a range calendar too, even when days are selected there.
QDateTime nvo_comctl_monthcal::of_getcursel() const {
    const auto* there = shown();
    return there && there->most_days() == 0 ? start_of(there->selected()) : QDateTime{};
}

bool nvo_comctl_monthcal::of_setcursel(const QDateTime& adtselected) {
    auto* there = shown();
    return there && there->most_days() == 0 && there->select(adtselected.date());
}

long nvo_comctl_monthcal::of_getmaxselcount() const {
    const auto* there = shown();
    // A single-day calendar holds 0 but reports 1, the number of days that can be selected in it.
    return there ? std::max(1, there->most_days()) : -1;
}

bool nvo_comctl_monthcal::of_setmaxselcount(long almaxselcount) {
    auto* there = shown();
    // Refusing counts below 1 keeps most_days() from falling to 0, which would mean a single-day
    // calendar.
    if (!there || there->most_days() == 0 || almaxselcount < 1)
        return false;
    there->set_most_days(static_cast<int>(almaxselcount));
    return true;
}

void nvo_comctl_monthcal::of_getselrange(QDateTime& adtstart, QDateTime& adtend) const {
    const auto* there = shown();
    // A single-day calendar gives two invalid dates here, so both results become null instead of
    // keeping what the caller had in them.
    const auto [first, last] = there && there->most_days() > 0 ? there->selected_days() : std::pair<QDate, QDate>{};
    adtstart = start_of(first);
    adtend = start_of(last);
}

bool nvo_comctl_monthcal::of_setselrange(const QDateTime& adtstart, const QDateTime& adtend) {
    auto* there = shown();
    return there && there->most_days() > 0 && there->select_days(adtstart.date(), adtend.date());
}

long nvo_comctl_monthcal::of_getmonthrange() const {
    return shown() ? 3 : -1;
}

// Left and top are 0, so right and bottom equal the width and height in pixels. Without a calendar
// all four are 0 and the result is false.
bool nvo_comctl_monthcal::of_getminreqrect(long& alleft, long& altop, long& alright, long& albottom) const {
    const auto* there = shown();
    const QSize least = there ? there->least_size() : QSize{0, 0};
    alleft = altop = 0;
    alright = least.width();
    albottom = least.height();
    return there;
}

void nvo_comctl_monthcal::of_settoday(const QDateTime& adttoday) {
    if (auto* there = shown())
        there->set_today(adttoday.date());
}

QDateTime nvo_comctl_monthcal::of_gettoday() const {
    const auto* there = shown();
    return there ? start_of(there->today()) : QDateTime{};
}

long nvo_comctl_monthcal::of_hittest() const {
    const auto* there = shown();
    if (!there)
        return mcht_nowhere;
    // Translates the calendar's own parts into mcht_ values; a part without a case ends at
    // mcht_nowhere below.
    switch (there->part_at({100, 100})) {
        case host::calendar_part::title:
            return mcht_titlebk;
        case host::calendar_part::month_back:
            return mcht_titlebtnprev;
        case host::calendar_part::month_on:
            return mcht_titlebtnnext;
        case host::calendar_part::weekday:
            return mcht_calendarday;
        case host::calendar_part::week_number:
            return mcht_calendarweeknum;
        case host::calendar_part::day:
            return mcht_calendardate;
        case host::calendar_part::day_before:
            return mcht_calendardateprev;
        case host::calendar_part::day_after:
            return mcht_calendardatenext;
    }
    return mcht_nowhere;
}

// The cast relies on host::calendar_area having the same order as the mcsc_ constants; numbers
// outside them are ignored.
void nvo_comctl_monthcal::of_setcolor(long alarea, host::colour alcolor) {
    if (auto* there = shown(); there && is_area(alarea))
        there->set_colour(static_cast<host::calendar_area>(alarea), alcolor);
}

host::colour nvo_comctl_monthcal::of_getcolor(long alarea) const {
    const auto* there = shown();
    return there && is_area(alarea) ? there->colour_of(static_cast<host::calendar_area>(alarea)) : -1;
}

void nvo_comctl_monthcal::of_setfirstdayofweek(long alday) {
    if (auto* there = shown(); there && alday >= 0 && alday < 7)
        there->set_first_day(static_cast<Qt::DayOfWeek>(alday + 1));
}

long nvo_comctl_monthcal::of_getfirstdayofweek() const {
    const auto* there = shown();
    if (!there)
        return 0;
    const auto first = there->first_day();
    // Sunday, 7 in Qt, comes back as 6; -1 means that the calendar has no first day of its own
    // set. The 0 returned above without a calendar equals Monday's number.
    return first ? *first - 1 : -1;
}

void nvo_comctl_monthcal::of_getrange(QDateTime& adtmin, QDateTime& adtmax) const {
    const auto* there = shown();
    adtmin = there ? start_of(there->lowest()) : QDateTime{};
    adtmax = there ? start_of(there->highest()) : QDateTime{};
}

bool nvo_comctl_monthcal::of_setrange(long algdtr, const QDateTime& adtmin, const QDateTime& adtmax) {
    auto* there = shown();
    // A limit whose flag is missing is passed as a null date, whatever the caller gave: with
    // gdtr_min alone, adtmax is ignored.
    const auto limit = [&](long flag, const QDateTime& given) { return algdtr & flag ? given.date() : QDate{}; };
    // Flagged limits are checked before anything is set, so an invalid one leaves the present
    // range as it was.
    if (!there || (algdtr & gdtr_min && !adtmin.isValid()) || (algdtr & gdtr_max && !adtmax.isValid()))
        return false;
    return there->set_range(limit(gdtr_min, adtmin), limit(gdtr_max, adtmax));
}

long nvo_comctl_monthcal::of_getmonthdelta() const {
    const auto* there = shown();
    return there ? there->month_step() : 0;
}

// Without a calendar the step is not kept for later, so it has to be set after of_create().
void nvo_comctl_monthcal::of_setmonthdelta(long aldelta) {
    if (auto* there = shown())
        there->set_month_step(static_cast<int>(aldelta));
}
