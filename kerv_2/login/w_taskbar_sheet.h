#pragma once

#include "kerv_2/login/w_sheet_ancestor.h"

inline constexpr const char* not_saved = "还有内容没有保存，确定离开吗 !";
/// Asks, with the window in front, whether what was entered there may be lost. Enter answers no.
bool may_lose(host::window& entered_in, const QString& question = not_saved);

/// What every sheet derives from: it has a button on the task bar, which shows its title.
class w_taskbar_sheet : public w_sheet_ancestor {
public:
    /// The home sheet is known by its title; it stays open as long as the frame.
    static constexpr const char* home_title = "系统导航";
    bool is_home() const { return title() == home_title; }

    /// Splits "x/y/width/height"; an empty text changes nothing, a part that is missing becomes null.
    static void of_getrate(const QString& rate, QString& rate_x, QString& rate_y, QString& rate_height,
                           QString& rate_width);

protected:
    explicit w_taskbar_sheet(const host::window_design& values);

private:
    long il_sheetid = 0;
};
