#include "kerv_2/login/w_taskbar_frame.h"

using enum toolbaralignment;

w_taskbar_frame::w_taskbar_frame(const host::window_design& values)
    : w_frame_ancestor{
          host::window_design{.width = 4507, .height = 2948, .windowstate = host::window_state::maximized}.with(
              values)} {
    open.extend([this] {
        if (ib_taskbar)
            host::open<w_taskbar>();
        if (const auto bar = host::the<w_taskbar>())
            bar->of_setalignment(taskbaralignment);
    });
    resize.extend([this] {
        if (host::the<w_taskbar>())
            return of_placetaskbar();
        mdi_1().place(workspace_x(), workspace_y() + uo_navibar.height(), workspace_width(), workspace_height());
    });
    moved.extend([this] { of_placetaskbar(); });
}

host::ref<w_taskbar> w_taskbar_frame::bar_at(toolbaralignment one, toolbaralignment other) const {
    if (!ib_taskbar || (taskbaralignment != one && taskbaralignment != other))
        return {};
    return host::the<w_taskbar>();
}

int w_taskbar_frame::workspace_x() const {
    const auto bar = bar_at(left, left);
    return window::workspace_x() + (bar ? bar->width() : 0);
}
int w_taskbar_frame::workspace_y() const {
    const auto bar = bar_at(top, top);
    return window::workspace_y() + (bar ? bar->height() : 0);
}
int w_taskbar_frame::workspace_width() const {
    const auto bar = bar_at(left, right);
    return window::workspace_width() - (bar ? bar->width() : 0);
}
int w_taskbar_frame::workspace_height() const {
    const auto bar = bar_at(top, bottom);
    return window::workspace_height() - (bar ? bar->height() : 0);
}

void w_taskbar_frame::of_placetaskbar() {
    const int x = window::workspace_x(), y = window::workspace_y() + uo_navibar.height();
    const int wide = window::workspace_width();
    const int high = window::workspace_height() - uo_navibar.height() - uo_status.height();
    if (const auto bar = host::the<w_taskbar>()) {
        if (taskbaralignment == top || taskbaralignment == bottom)
            bar->set_size(wide, w_taskbar::horz_height);
        else
            bar->set_size(w_taskbar::vert_width, high);
        bar->move_to(taskbaralignment == right ? x + wide - bar->width() : x,
                     taskbaralignment == bottom ? y + high - bar->height() : y);
    }
    mdi_1().place(workspace_x(), workspace_y() + uo_navibar.height(), workspace_width(),
                  workspace_height() - uo_navibar.height() - uo_status.height());
    uo_navibar.set_width(width());
    uo_status.set_size(-1, -1);
}

void w_taskbar_frame::of_settaskbaralignment(toolbaralignment atba_alignment) {
    taskbaralignment = atba_alignment;
    if (const auto bar = host::the<w_taskbar>())
        bar->of_setalignment(taskbaralignment);
    of_placetaskbar();
}
