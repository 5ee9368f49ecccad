#pragma once

#include "host/database/operation.h"
#include "kerv/globals.h"
#include "kerv_4/business/f_today.h"

/// An operation of the shop over both databases. Everything it writes carries the same moment.
class booking : public host::operation {
public:
    booking() : operation{sqlca, sqlca2} {}

    const QString now = f_today();
};
