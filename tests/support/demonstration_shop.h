#pragma once

#include "host/system/settings.h"

/// The shop of this test program: a database server with the demonstration shop, and preferences that nobody else sees.
/// Made at first use and gone with the program; another process that the test starts comes to the same shop. Gives the
/// settings to reach it, which hold for the program from then on.
const host::settings& demonstration_shop();
