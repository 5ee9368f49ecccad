#pragma once

#include "host/window/controls.h"

/// The small triangle of a button that opens a menu. It leaves the mouse to the button.
class uo_angle : public host::user_object {
public:
    uo_angle(host::container& parent, const host::design& placed);
    void of_setenabled(bool enabled);

private:
    bool black_ = false;
};
