#include "kerv_4/business/f_today.h"

#include <QTimeZone>

#include "host/value/text.h"

static qint64 seconds(QDate day, QTime time) {
    return QDateTime{day, time, QTimeZone{8 * 3600}}.toSecsSinceEpoch();
}

QString f_today() {
    const QDateTime clock = host::now();
    return QString::number(seconds(clock.date(), clock.time()));
}

QString first_second(QDate day) {
    return QString::number(std::clamp(seconds(day, {0, 0}), Q_INT64_C(1'000'000'000), Q_INT64_C(9'999'999'999)));
}
