#pragma once

#include "host/database/transaction.h"
#include "host/system/settings.h"

/// The shop of this test program: a database server with the demonstration shop, and preferences that nobody else sees.
/// Made at first use and gone with the program; another process that the test starts comes to the same shop. Returns
/// the settings to reach it, which the program uses from then on.
const host::settings& demonstration_shop();

/// Makes a transaction ready to connect to a database of the shop, or to none, past the program's data sources.
void describe(host::transaction& transaction, const QString& database, int port = demonstration_shop().port);
