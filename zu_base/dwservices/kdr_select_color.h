#pragma once

#include "host/datawindow/data_window.h"

/// Striped rows in one of six pairs of colours; any other number changes nothing.
void stripe_rows(host::data_window& list, int scheme);

/// The same with one of the first three pairs.
inline void kdr_select_color(host::data_window& d_datawindwoname, int row) {
    if (row <= 3)
        stripe_rows(d_datawindwoname, row);
}
