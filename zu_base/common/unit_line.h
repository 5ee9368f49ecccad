#pragma once

#include "host/drawing/canvas.h"
#include "host/style/units.h"

/// A line one pixel thick on a control that draws itself, in units and with its end.
struct unit_line {
    int beginx, beginy, endx, endy;
    host::colour colour;
};

inline void draw_lines(host::canvas& on, std::initializer_list<unit_line> lines) {
    const auto pixels = [](int x, int y) { return QPoint{host::x_to_pixels(x), host::y_to_pixels(y)}; };
    for (const auto& line : lines)
        on.fill(QRect{pixels(line.beginx, line.beginy), pixels(line.endx, line.endy)}.normalized(), line.colour);
}

/// A place in units as the pixels it covers.
inline QRect pixels_of(const QRect& units) {
    return {host::x_to_pixels(units.x()), host::y_to_pixels(units.y()), host::x_to_pixels(units.width()),
            host::y_to_pixels(units.height())};
}
