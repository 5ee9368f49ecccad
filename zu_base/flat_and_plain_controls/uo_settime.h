#pragma once

#include <QTimeZone>

#include "host/system/machine.h"

/// Sets the clock of the computer.
class uo_settime {
public:
    /// The local time of a shop, 8 hours ahead of UTC wherever the computer stands. Returns 1, or -1 when the user has
    /// no right to.
    int of_settime(const QDateTime& ad_time) const {
        const QDateTime utc{ad_time.date(), ad_time.time(), QTimeZone::utc()};
        return host::the_machine().set_clock(utc.addSecs(-8L * 3600)) ? 1 : -1;
    }
};
