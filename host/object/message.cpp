/*
 * Holds the one message object that events share, built at the first call.
 */
#include "host/object/message.h"

namespace host {

message_object& message() {
    static message_object the_message;
    return the_message;
}

}  // namespace host
