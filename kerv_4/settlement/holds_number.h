#pragma once

#include "host/window/controls.h"

/// Before a typed number is used: false where a comma was struck for the point. The cashier is told, and led there.
bool holds_number(host::edit& box);
