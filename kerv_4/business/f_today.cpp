/*
 * Turns days into Unix seconds and back with one fixed offset, so a stamp falls on the same day
 * whatever time zone the computer is set to.
 */
#include "kerv_4/business/f_today.h"

#include <QTimeZone>

#include "host/value/text.h"

static constexpr int ahead_of_utc = 8 * 3600;

static qint64 seconds(QDate day, QTime time) {
    return QDateTime{day, time, QTimeZone{ahead_of_utc}}.toSecsSinceEpoch();
}

QString f_today() {
    const QDateTime clock = host::now();
    return QString::number(seconds(clock.date(), clock.time()));
}

QDate day_of(const QString& time) {
    bool is_time = false;
    const qint64 seconds = time.toLongLong(&is_time);
    return is_time ? QDateTime::fromSecsSinceEpoch(seconds, QTimeZone{ahead_of_utc}).date() : QDate{};
}

QString start_of_day(QDate day) {
    // 1 January 1970 would give -28800 and becomes 1000000000.
    return QString::number(std::clamp(seconds(day, {0, 0}), Q_INT64_C(1'000'000'000), Q_INT64_C(9'999'999'999)));
}
