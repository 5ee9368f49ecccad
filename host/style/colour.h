#pragma once

#include <QColor>
#include <QPalette>

namespace host {

/// red + 256 green + 65536 blue, or a code above that for a colour of the system; kept as given, resolved when
/// painting.
using colour = long;

constexpr colour rgb(int red, int green, int blue) {
    return red + 256L * green + 65536L * blue;
}

inline constexpr colour white = 16777215;
inline constexpr colour window_text = 33554432;
inline constexpr colour button_face = 67108864;
inline constexpr colour transparent = 536870912;
inline constexpr colour window_background = 1073741824;

QColor resolve(colour code);

}  // namespace host
