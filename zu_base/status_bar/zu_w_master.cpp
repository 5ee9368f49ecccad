/*
 * Gives a main window default place, size, frame and colour, merged with the values a descendant
 * passes in, and hooks handlers to three of its events. Opening centres the window through
 * f_center, kdr_closeall closes it, and kdr_save answers success.
 */
#include "zu_base/status_bar/zu_w_master.h"

#include "zu_base/common/centring.h"

zu_w_master::zu_w_master(const host::window_design& values)
    : window{host::window_design{.x = 823,
                                 .y = 360,
                                 .width = 2016,
                                 .height = 1208,
                                 .titlebar = true,
                                 .controlmenu = true,
                                 .minbox = true,
                                 .maxbox = true,
                                 .resizable = true,
                                 .backcolor = 79741120}
                 .with(values)} {
    open.extend([this] { f_center(); });
    kdr_closeall.extend([this] { host::close(*this); });
    kdr_save.extend([] { return success; });
}

int zu_w_master::f_center() {
    return center_on_screen(*this);
}
