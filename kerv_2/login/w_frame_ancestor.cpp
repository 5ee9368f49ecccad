/*
 * Gives a frame window its defaults, such as a title bar, all window buttons, a resizable border
 * and a centred place; a derived class passes only the values that should differ.
 */
#include "kerv_2/login/w_frame_ancestor.h"

w_frame_ancestor::w_frame_ancestor(const host::window_design& values)
    : frame_window{host::window_design{.width = 2533,
                                       .height = 1408,
                                       .title = "Untitled",
                                       .titlebar = true,
                                       .controlmenu = true,
                                       .minbox = true,
                                       .maxbox = true,
                                       .resizable = true,
                                       .center = true,
                                       .backcolor = host::button_face,
                                       .icon = "AppIcon!"}
                       .with(values)} {}
