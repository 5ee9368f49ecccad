/*
 * Converts between a QDateTime and its separate parts, exact to the second; weekday and
 * milliseconds are ignored one way and left 0 the other.
 */
#include "zu_base/datetime/control_by_handle.h"

QDateTime systemtime_conversion::of_getdatetime(const systemtime& t) {
    return {QDate{t.wyear, t.wmonth, t.wday}, QTime{t.whour, t.wminute, t.wsecond}};
}

void systemtime_conversion::of_getsystemtime(const QDateTime& adtdatetime, systemtime& apsystemtime) {
    // Negative numbers wrap: an invalid QTime reports -1, which would become 65535, so callers
    // should pass a valid moment.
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
