#pragma once

#include "host/window/control.h"

/// Tells the cashier why no goods were found, there are none or they could not be read, and leads to the search for
/// them.
void tell_missing_goods(bool unread, host::control& search);
