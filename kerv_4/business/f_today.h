#pragma once

#include <QDate>
#include <QString>

/// The time now as the databases keep it: Unix seconds, the clock of this computer taken as UTC+8.
QString f_today();

/// The day of a time stamp; none when the text is no time.
QDate day_of(const QString& time);

/// The first second of a day, as a time stamp. These are compared as texts of ten digits, so it has ten on any day.
QString start_of_day(QDate day);
