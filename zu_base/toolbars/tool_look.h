#pragma once

#include "host/window/controls.h"
#include "zu_base/common/unit_line.h"

// What both kinds of tool bars are drawn with.

namespace tool_look {

inline constexpr host::colour grey = host::rgb(128, 128, 128);

/// Two lines that look cut into the bar.
class groove : public host::user_object {
protected:
    groove(host::container& parent, const host::design& placed, Qt::Orientation direction);
};

/// The edge of a button that stands out or is pressed in; the box in units.
void draw_edge(host::canvas& on, const QRect& box, bool lowered);
/// Engraved when it is disabled.
void draw_caption(host::canvas& on, const QString& text, const QRect& box, bool enabled);

}  // namespace tool_look
