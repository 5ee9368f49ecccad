/*
 * Wraps a month calendar and binds a handle object to it on construction, so that other code can
 * control the calendar through a copy of that object.
 */
#pragma once

#include "zu_base/datetime/nvo_comctl_monthcal.h"

/// A month on a window, with one selected date.
class uo_comctl_monthcal : public host::month_calendar {
public:
    uo_comctl_monthcal(host::container& parent, const host::design& placed)
        : month_calendar{parent, host::design{.width = 1221, .height = 572}.with(placed)} {
        iuomonthcal.of_sethandle(host::handle(*this));
    }

    void of_getmonthcal(nvo_comctl_monthcal& anvomonthcal) const { anvomonthcal = iuomonthcal; }

private:
    nvo_comctl_monthcal iuomonthcal;
};
