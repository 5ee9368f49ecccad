/*
 * Controls a date picker through its handle, looking it up again with shown() on each call, since
 * it may have been closed in between. Moments pass through whole_seconds() on their way in and
 * out, except that of_getrange() hands out the limits as the picker holds them.
 */
#include "zu_base/datetime/nvo_comctl_datetime.h"

// The trip through systemtime drops what it can't hold: 10:30:15.750 comes back as 10:30:15, in
// local time. An invalid moment is caught first, as its parts would be meaningless.
static QDateTime whole_seconds(const QDateTime& moment) {
    if (!moment.isValid())
        return {};
    systemtime parts;
    nvo_comctl_datetime::of_getsystemtime(moment, parts);
    return nvo_comctl_datetime::of_getdatetime(parts);
}

static bool is_area(int icolor) {
    return icolor >= nvo_comctl_datetime::mcsc_background && icolor <= nvo_comctl_datetime::mcsc_trailingtext;
}

// With a picker already open, its handle is returned and the other arguments have no effect.
long nvo_comctl_datetime::of_create(long alparent, long alstyle, int alx, int aly, int alwidth, int alheight) {
    if (shown())
        return of_gethandle();
    auto* made = make(alparent, alx, aly);
    if (!made)
        return 0;
    made->set_size(host::x_to_units(alwidth), host::y_to_units(alheight));
    made->set_calendar(!(alstyle & dts_updown));
    made->set_optional(alstyle & dts_shownone);
    // dts_timeformat is 9, which includes the 1 of dts_updown: a time picker therefore gets no
    // calendar, and the test must compare both bits, or dts_updown alone would pass.
    if ((alstyle & dts_timeformat) == dts_timeformat)
        made->set_format("HH:mm:ss");
    else if (alstyle & dts_longdateformat)
        made->set_format("yyyy年M月d日");
    return of_gethandle();
}

QDateTime nvo_comctl_datetime::of_getdatetime() const {
    const auto* there = shown();
    return there ? whole_seconds(there->picked()) : QDateTime{};
}

bool nvo_comctl_datetime::of_setdatetime(const QDateTime& adtdatetime) {
    auto* there = shown();
    return there && there->set_picked(whole_seconds(adtdatetime));
}

long nvo_comctl_datetime::of_getrange(QDateTime& adtmin, QDateTime& adtmax) const {
    const auto* there = shown();
    adtmin = there ? there->lowest() : QDateTime{};
    adtmax = there ? there->highest() : QDateTime{};
    // Only a lower limit gives 1 + 0 = 1, both give 1 + 2 = 3, and an open picker without limits
    // gives 0.
    return there ? (adtmin.isNull() ? 0 : gdtr_min) + (adtmax.isNull() ? 0 : gdtr_max) : -1;
}

bool nvo_comctl_datetime::of_setrange(const QDateTime& adtmin, const QDateTime& adtmax) {
    auto* there = shown();
    return there && there->set_range(whole_seconds(adtmin), whole_seconds(adtmax));
}

bool nvo_comctl_datetime::of_setformat(const QString& asformat) {
    auto* there = shown();
    return there && there->set_format(asformat);
}

bool nvo_comctl_datetime::of_setmcolor(int icolor, host::colour lrgb) {
    auto* there = shown();
    if (!there || !is_area(icolor))
        return false;
    there->set_colour(static_cast<host::date_picker::area>(icolor), lrgb);
    return true;
}

host::colour nvo_comctl_datetime::of_getmcolor(int icolor) const {
    const auto* there = shown();
    return there && is_area(icolor) ? there->colour_of(static_cast<host::date_picker::area>(icolor)) : -1;
}
