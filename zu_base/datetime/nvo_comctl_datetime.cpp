#include "zu_base/datetime/nvo_comctl_datetime.h"

#include "host/window/date_picker.h"
#include "host/window/handle.h"
#include "host/window/units.h"
#include "host/window/window.h"

static host::date_picker* picker_with(long handle) {
    return dynamic_cast<host::date_picker*>(host::control_with_handle(handle));
}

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

QDateTime nvo_comctl_datetime::of_getdatetime(const systemtime& t) {
    return {QDate{t.wyear, t.wmonth, t.wday}, QTime{t.whour, t.wminute, t.wsecond}};
}

void nvo_comctl_datetime::of_getsystemtime(const QDateTime& adtdatetime, systemtime& apsystemtime) {
    const auto part = [](int number) { return static_cast<unsigned short>(number); };
    const QDate day = adtdatetime.date();
    const QTime time = adtdatetime.time();
    apsystemtime = {.wyear = part(day.year()),
                    .wmonth = part(day.month()),
                    .wday = part(day.day()),
                    .whour = part(time.hour()),
                    .wminute = part(time.minute()),
                    .wsecond = part(time.second())};
}

host::date_picker* nvo_comctl_datetime::picker() const {
    return picker_with(ilhandle);
}

long nvo_comctl_datetime::of_create(long alparent, long alstyle, int alx, int aly, int alwidth, int alheight) {
    if (picker())
        return ilhandle;
    host::container* parent = host::window_with_handle(alparent);
    if (!parent)
        parent = dynamic_cast<host::container*>(host::control_with_handle(alparent));
    if (!parent)
        return 0;
    auto& made = parent->open_user_object<host::date_picker>(host::x_to_units(alx), host::y_to_units(aly));
    made.set_size(host::x_to_units(alwidth), host::y_to_units(alheight));
    made.set_calendar(!(alstyle & dts_updown));
    made.set_optional(alstyle & dts_shownone);
    if ((alstyle & dts_timeformat) == dts_timeformat)
        made.set_format("HH:mm:ss");
    else if (alstyle & dts_longdateformat)
        made.set_format("yyyy年M月d日");
    return ilhandle = host::handle(made);
}

bool nvo_comctl_datetime::of_destroy() {
    if (auto* there = picker())
        there->parent().close_user_object(*there);
    return true;
}

long nvo_comctl_datetime::of_gethandle() const {
    return picker() ? ilhandle : -1;
}

void nvo_comctl_datetime::of_sethandle(long alhandle) {
    if (alhandle == ilhandle || !picker_with(alhandle))
        return;
    of_destroy();
    ilhandle = alhandle;
}

QDateTime nvo_comctl_datetime::of_getdatetime() const {
    const auto* there = picker();
    return there ? whole_seconds(there->picked()) : QDateTime{};
}

bool nvo_comctl_datetime::of_setdatetime(const QDateTime& adtdatetime) {
    auto* there = picker();
    return there && there->set_picked(whole_seconds(adtdatetime));
}

long nvo_comctl_datetime::of_getrange(QDateTime& adtmin, QDateTime& adtmax) const {
    const auto* there = picker();
    adtmin = there ? there->lowest() : QDateTime{};
    adtmax = there ? there->highest() : QDateTime{};
    return there ? (adtmin.isNull() ? 0 : gdtr_min) + (adtmax.isNull() ? 0 : gdtr_max) : -1;
}

bool nvo_comctl_datetime::of_setrange(const QDateTime& adtmin, const QDateTime& adtmax) {
    auto* there = picker();
    return there && there->set_range(whole_seconds(adtmin), whole_seconds(adtmax));
}

bool nvo_comctl_datetime::of_setformat(const QString& asformat) {
    auto* there = picker();
    return there && there->set_format(asformat);
}

bool nvo_comctl_datetime::of_setmcolor(int icolor, host::colour lrgb) {
    auto* there = picker();
    if (!there || !is_area(icolor))
        return false;
    there->set_colour(static_cast<host::date_picker::area>(icolor), lrgb);
    return true;
}

host::colour nvo_comctl_datetime::of_getmcolor(int icolor) const {
    const auto* there = picker();
    return there && is_area(icolor) ? there->colour_of(static_cast<host::date_picker::area>(icolor)) : -1;
}
