#include "kerv_2/login/w_sheet_ancestor.h"

w_sheet_ancestor::w_sheet_ancestor(const host::window_design& values)
    : window{host::window_design{.width = 4690,
                                 .height = 2380,
                                 .windowtype = host::window_type::child,
                                 .titlebar = true,
                                 .controlmenu = true,
                                 .minbox = true,
                                 .maxbox = true,
                                 .resizable = false,
                                 .center = true,
                                 .backcolor = host::button_face,
                                 .icon = "AppIcon!"}
                 .with(values)} {}
