#pragma once

#include "host/datawindow/data_store.h"

/// A list of documents that nobody sees. Who reads or saves it tells of errors.
class list_buffer : public host::data_store {
public:
    explicit list_buffer(const QString& dataobject);
};
