/*
 * Hands the day selected in a month calendar to the chooser, as yyyyMMdd text or as a date. A
 * click below the title posts the button's click, so both ways share one handler.
 */
#include "zu_base/datetime/uo_comctl_date_fordw.h"

uo_comctl_date_fordw::uo_comctl_date_fordw(host::container& parent, const host::design& placed)
    : month_chooser{parent, host::design{.width = 1239, .height = 596}.with(placed)} {
    uo_ok.clicked.extend([this] {
        const QDate date = uo_month.selected();
        choose(lnvo_month->bl_isstring ? host::value{date.toString("yyyyMMdd")} : host::value{date});
    });
    uo_month.clicked.extend([this](unsigned long, int, int ypos) {
        static constexpr int title = 170;  // the arrows and the days of the week lie above
        if (ypos > title)
            uo_ok.clicked.post();
    });
}
