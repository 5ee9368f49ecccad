/*
 * Places windows by sharing out the free room, which is the size of the screen less that of the
 * window, in the window's units. The functions differ in how they divide that room, in what they
 * do for a window larger than the screen, and in how they report a missing screen.
 */
#include "zu_base/common/centring.h"

#include <algorithm>

#include "host/style/units.h"
#include "host/window/application.h"

namespace {

struct room {
    int x, y;
};

/// The room that the window leaves on the screen; negative where it is larger.
room free_room(const host::window& window) {
    return {host::x_to_units(host::screen_width()) - window.width(),
            host::y_to_units(host::screen_height()) - window.height()};
}

bool has_screen() {
    return host::screen_width() > 0 && host::screen_height() > 0;
}

}  // namespace

void gf_cm_center_window(host::window& aw_window) {
    const auto [x, y] = free_room(aw_window);
    // Multiplied before dividing, because 2 / 5 alone is 0 in whole numbers. A free height of 1000
    // puts the window at 400.
    aw_window.move_to(x / 2, y * 2 / 5);
}

int f_center(host::window& arg_win) {
    if (!has_screen()) {
        host::message_box("error", "get screen message error!");
        return 1;
    }
    const auto [x, y] = free_room(arg_win);
    arg_win.move_to(x / 2, y / 2);
    return 0;
}

void f_centerwin(host::window& winobject) {
    if (!has_screen())
        host::message_box("信息提示", "环境变量错误！");
    const auto [x, y] = free_room(winobject);
    winobject.move_to(x / 2, y / 2);
}

/// A window that is too large begins at `edge`.
static int center_within(host::window& window, int edge) {
    if (!has_screen())
        return -1;
    const auto [x, y] = free_room(window);
    // Each direction is decided by itself: with `edge` 1 and free room of 300 by -50 the window
    // goes to 150, 1. No free room at all also means the edge.
    window.move_to(x > 0 ? x / 2 : edge, y > 0 ? y / 2 : edge);
    return 1;
}

int window_center(host::window& is_window) {
    return center_within(is_window, 0);
}

int center_on_screen(host::window& window) {
    return center_within(window, 1);
}
