#pragma once

#include "host/datawindow/data_window.h"

/// Paints the rows as stripes in one of six pairs of colours; any other number changes nothing.
void stripe_rows(host::data_window& list, int scheme);

/// Does the same with one of the first three pairs only.
inline void kdr_select_color(host::data_window& d_datawindwoname, int row) {
    if (row <= 3)
        stripe_rows(d_datawindwoname, row);
}
