#pragma once

#include <QString>

/// The time now as the databases keep it: Unix seconds, the clock of this computer taken as UTC+8.
QString f_today();
