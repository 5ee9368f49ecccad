#pragma once

#include "zu_base/common/centring.h"

/// The ancestor of dialogs that open in the middle of the screen, a little above.
class zub_response : public host::window {
public:
    explicit zub_response(const host::window_design& values = {})
        : window{host::window_design{
              .width = 2016, .height = 1208, .windowtype = host::window_type::response, .backcolor = host::button_face}
                     .with(values)} {
        open.extend([this] { gf_cm_center_window(*this); });
    }
};
