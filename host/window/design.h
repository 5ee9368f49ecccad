#pragma once

#include <QString>
#include <optional>
#include <vector>

#include "host/style/colour.h"

namespace host {

enum class align { left, center, right };
enum class border_style { none, box, lowered, raised, shadow };
enum class mask_type { string, decimal, numeric, date, time, datetime };
enum class tab_side { top, left, right, bottom };

/// The values a control is placed with. What is not given stays as the control's class has it.
struct design {
    std::optional<int> x, y, width, height;
    std::optional<QString> text, tag;
    std::optional<bool> visible, enabled;
    std::optional<int> taborder;  ///< 0 = no tab stop
    std::optional<int> textsize;  ///< points
    std::optional<int> weight;
    std::optional<bool> italic, underline;
    std::optional<colour> textcolor, backcolor;
    std::optional<align> alignment;
    std::optional<bool> border;
    std::optional<border_style> borderstyle;
    std::optional<colour> bordercolor;
    std::optional<QString> pointer;  ///< "HyperLink!", "Arrow!" …
    std::optional<bool> bringtotop;

    /// Returns these values, with those that are given in `placed` in their place.
    design with(const design& placed) const;
};

enum class window_type { main, child, popup, response, frame };
enum class window_state { normal, minimized, maximized };

struct window_design {
    std::optional<int> x, y, width, height;
    std::optional<QString> title, tag;
    std::optional<window_type> windowtype;
    std::optional<bool> titlebar, controlmenu, minbox, maxbox, resizable, border, center;
    std::optional<colour> backcolor;
    std::optional<QString> icon;
    std::optional<window_state> windowstate;
    std::optional<bool> bringtotop;
    std::optional<bool> notice;   ///< above the windows of all programs; never takes the keyboard
    std::optional<bool> at_once;  ///< `open` waits until it has been painted

    window_design with(const window_design& descendant) const;
};

}  // namespace host
