#pragma once

#include "host/datawindow/data_window.h"

/// Asks for a condition and lets the list read its rows with it: its event "ue_retrieve" does that. Its SELECT is the
/// old one afterwards.
void gf_set_query(host::data_window& ad_dw);

/// Adds a condition to the SELECT of a list, before GROUP BY and ORDER BY; 1 or -1.
int gf_add_where(host::data_window& f_dw, const QString& f_where);
