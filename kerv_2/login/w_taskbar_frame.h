#pragma once

#include "kerv_2/login/w_frame_ancestor.h"
#include "kerv_2/login/w_taskbar.h"
#include "kerv_3/shell_controls/n_cst_statusbar.h"
#include "kerv_3/shell_controls/uo_navigation.h"

/// A frame with navigation bar, sheets, task bar and status bar, from top to bottom. Its workspace is what the task bar
/// leaves.
class w_taskbar_frame : public w_frame_ancestor {
public:
    int workspace_x() const override;
    int workspace_y() const override;
    int workspace_width() const override;
    int workspace_height() const override;

    void of_placetaskbar();
    void of_settaskbaralignment(toolbaralignment atba_alignment);

    uo_navigation uo_navibar{*this, {.taborder = 20}};
    n_cst_statusbar uo_status{*this, {.x = 59, .y = 2732, .taborder = 20}};

    bool ib_taskbar = true;

protected:
    explicit w_taskbar_frame(const host::window_design& values);

private:
    /// The task bar, when it takes room at one of these edges.
    host::ref<w_taskbar> bar_at(toolbaralignment one, toolbaralignment other) const;

    toolbaralignment taskbaralignment = toolbaralignment::bottom;
};
