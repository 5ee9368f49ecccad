#include "kerv_1/frame/w_frame.h"

w_frame::w_frame()
    : frame_window{{.width = 5586,
                    .height = 2860,
                    .windowtype = host::window_type::frame,
                    .titlebar = true,
                    .controlmenu = true,
                    .minbox = true,
                    .center = true}} {}
