#pragma once

#include "host/datawindow/data_store.h"

/// A list of documents that nobody sees. It treats errors of the database as other lists do.
class list_buffer : public host::data_store {
public:
    explicit list_buffer(const QString& dataobject);
};
