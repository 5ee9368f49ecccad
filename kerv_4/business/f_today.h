#pragma once

#include <QDate>
#include <QString>

/// The time now as the databases keep it: Unix seconds, the clock of this computer taken as UTC+8.
QString f_today();

/// The day of such a time; none when the text is no time.
QDate day_of(const QString& time);

/// The first second of a day, to compare time stamps with. They are texts: each has ten digits, and so has this one on
/// any day.
QString first_second(QDate day);
