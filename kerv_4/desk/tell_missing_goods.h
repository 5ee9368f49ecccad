#pragma once

#include <QString>

/// Tells the cashier why the last look-up of goods found nothing. Gives what was scanned meanwhile.
QString tell_missing_goods();
