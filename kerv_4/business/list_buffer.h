#pragma once

#include "host/datawindow/data_store.h"

/// Rows of documents that no window shows. After an error the caller shows the message.
class list_buffer : public host::data_store {
public:
    explicit list_buffer(const QString& dataobject);
};
