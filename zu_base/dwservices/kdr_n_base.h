#pragma once

#include "host/object/object.h"
#include "host/window/application.h"

/// What functions and events of lists, services and dialogs return.
struct return_codes {
    static constexpr int success = 1, failure = -1, no_action = 0;
    static constexpr int continue_action = 1, prevent_action = 0;
};

/// The ancestor of objects that are not seen.
class kdr_n_base : public host::object, public return_codes {
public:
    /// `as_id` names the message for the reader of the code.
    int of_messagebox(const QString& /*as_id*/, const QString& as_title, const QString& as_text, host::icon ae_icon,
                      host::buttons ae_button, int ai_default) {
        return host::message_box(as_title, as_text, ae_icon, ae_button, ai_default);
    }
};
