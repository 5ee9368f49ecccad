#pragma once

#include "host/datawindow/data_window.h"

/// Opens a preview of a list or report; each call another one.
void gf_cm_dw_printpreview(const host::ref<host::data_window>& adw_data);
