#pragma once

#include "zu_base/common/kdr_n_tooltip.h"

/// The tips of tool bars, under their own name.
using nvo_tooltips = kdr_n_tooltip;
