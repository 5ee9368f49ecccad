#pragma once

#include <QString>

#include "host/object/object.h"

namespace host {

/// What is passed to a window that opens, what a closed window returns, and the parameters of the running event.
struct message_object {
    ref<object> object_parameter;
    QString text_parameter = "";
    double number_parameter = 0;
    long word_parameter = 0;
    long long_parameter = 0;
    QString long_text;  ///< when the event was triggered with a text in place of the long parameter
};

message_object& message();

}  // namespace host
