#include "kerv_4/business/f_today.h"

#include <QTimeZone>

#include "host/value/text.h"

QString f_today() {
    const QDateTime clock = host::now();
    return QString::number(QDateTime{clock.date(), clock.time(), QTimeZone{8 * 3600}}.toSecsSinceEpoch());
}
