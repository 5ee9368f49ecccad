#pragma once

#include <QColor>

/// How data windows look where their definition says nothing. Colours that other controls share are in `tone`.
namespace host::look {

// Lists
inline constexpr QColor header{246, 248, 251};
inline constexpr QColor header_text{84, 96, 112};
inline constexpr QColor header_line{216, 222, 230};
inline constexpr QColor row_line{237, 240, 244};
inline constexpr QColor selected_row{211, 226, 250};
inline constexpr QColor current_row{232, 232, 232};
inline constexpr QColor idle_mark{178, 192, 212};  ///< the bar at the current row while the focus is elsewhere
inline constexpr int mark_width = 3;

// Fields
inline constexpr QColor refused{214, 48, 49};
inline constexpr int arrow_width = 18;  ///< the arrow at the right edge of a drop-down
inline constexpr int button_size = 14;  ///< radio button or check box
inline constexpr int drop_down_rows = 10, drop_down_line = 24;

inline constexpr int text_size = 9;  ///< points
inline constexpr int text_indent = 4;

// Preview
inline constexpr QColor desk{226, 230, 236};

}  // namespace host::look
