/*
 * Takes the clock's reading as UTC+8 without converting it: 08:00 on the first day of 1970 gives
 * 0.
 */
#include "kerv_4/settlement/f_today.h"

#include <QTimeZone>

#include "host/value/text.h"
#include "kerv/globals.h"

void f_today() {
    const QDateTime clock = host::now();
    ls_today = QString::number(QDateTime{clock.date(), clock.time(), QTimeZone{8 * 3600}}.toSecsSinceEpoch());
}
