#pragma once

#include "host/window/controls.h"
#include "zu_base/common/pressing.h"

/// The unseen button inside one that draws itself. It has the focus in its place, and its keys press it: Space, Enter,
/// the letter after "&" in its text, and the keys of a default or cancel button.
class key_button : public host::command_button {
public:
    key_button(host::user_object& in, pressing& pressed);

private:
    pressing& pressed_;
    bool space_ = false;  ///< the click comes from Space, which has shown the press already
};
