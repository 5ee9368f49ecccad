/*
 * Lets the user pick a day and, where the column takes one, a time. On construction the clock is
 * preset first, then the controls are laid out around the calendar. The OK button builds a value
 * in the type of the column; start_clock has decided by then, through the enabled state of the
 * clock, whether its time or midnight goes into it.
 */
#include "zu_base/datetime/uo_comctl_datetime_fordw.h"

#include "host/value/text.h"

uo_comctl_datetime_fordw::uo_comctl_datetime_fordw(host::container& parent, const host::design& placed)
    : month_chooser{parent, host::design{.width = 1723, .height = 672}.with(placed)} {
    constructor.extend([this] {
        start_clock();
        of_resize();
    });
    uo_ok.clicked.extend([this] {
        const QDate date = uo_month.selected();
        if (lnvo_month->bl_isdate)
            choose(date);
        else if (lnvo_month->bl_isstring)
            choose(date.toString("yyyyMMdd"));
        else
            choose(QDateTime{date, uo_clock.enabled() ? host::time(uo_clock.em_time.text()) : QTime{0, 0}});
    });
    for (auto* cancel : {&uo_cancel, &cb_close}) cancel->clicked.extend([this] { close(); });
}

void uo_comctl_datetime_fordw::start_clock() {
    const auto& column = *lnvo_month;
    const auto& list = *column.idw_datawindow;
    const bool timed = !column.bl_isdate && !column.bl_isstring;
    uo_clock.of_setnow();
    // Text such as "2024-01-05 08:30:00" gives 08:30:00, the part after the first space. Midnight
    // counts as no time, so the clock then keeps the current time set above.
    if (timed && list.row() > 0)
        if (const auto time = host::time(list.item_text(list.row(), column.ls_colname).section(' ', 1));
            time != QTime{0, 0})
            uo_clock.em_time.set_text(host::value{time}.to_text());
    uo_clock.em_time.set_enabled(timed);
    uo_clock.cb_tonw.set_enabled(timed);
    // A format without a space shows no time, so the whole clock is disabled and a datetime column
    // gets midnight.
    if (!list.describe(column.ls_colname + ".Format").contains(' ')) {
        uo_clock.set_enabled(false);
        uo_clock.em_time.set_enabled(false);
    }
}

void uo_comctl_datetime_fordw::of_resize() {
    const QSize least = uo_month.least_size();
    uo_month.set_size(host::x_to_units(least.width()), host::y_to_units(least.height()));
    const int beside = uo_month.x() + uo_month.width() + 5;
    gb_clock.set_x(beside);
    uo_clock.set_x(beside + 10);
    uo_ok.set_x(beside);
    uo_cancel.set_x(beside + uo_ok.width() + 5);
    // Must come before the lines below, which read the new size back. With a calendar 580 high the
    // height is 0 + 68 + 580 + 28 = 676, which puts the buttons at 676 - 88 - 20 = 568.
    set_size(beside + gb_clock.width() + 20, dw_header.y() + dw_header.height() + uo_month.height() + 28);
    uo_ok.set_y(height() - uo_ok.height() - 20);
    uo_cancel.set_y(uo_ok.y());
    dw_header.set_width(width());
    cb_close.set_x(width() - cb_close.width() - 20);
}
