#pragma once

#include "tests/support/books.h"

/// Makes the tables of the shop again as other programs have left them: narrow columns in GBK without defaults, one of
/// them filled by those programs alone, no key but an id, and that not everywhere. The rows stay, with NULL for each
/// figure of 0, and for walk-in customers.
void strip_tables(books& books);
