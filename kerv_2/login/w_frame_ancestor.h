#pragma once

#include "host/window/frame.h"
#include "kerv_1/frame/m_main.h"

/// A plain frame: sheets and an empty menu.
class w_frame_ancestor : public host::frame_window {
public:
    m_main menu;

protected:
    explicit w_frame_ancestor(const host::window_design& values);
};
