#pragma once

#include "host/datawindow/data_window.h"

/// Lets a cell be filled from what a column of another list shows in place of its data: its code table, or the rows of
/// its drop-down. Other texts can be typed too. False for a column that shows its data as they are.
bool offer_codes(host::data_window& cells, const QString& cell, const host::data_window& list, const QString& column);
