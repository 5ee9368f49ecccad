#include "kerv_2/login/w_taskbar.h"

w_taskbar::w_taskbar() : window{{.windowtype = host::window_type::child}} {}

void w_taskbar::of_activatesheet(long) {}
void w_taskbar::of_closesheet(long) {}
