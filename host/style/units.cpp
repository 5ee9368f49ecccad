#include "host/style/units.h"

#include <cmath>

namespace host {

// 32 units are 7 pixels across, 4 are 1 down; the nearest whole number both ways.
int x_to_pixels(int units) {
    return static_cast<int>(std::lround(units * 7 / 32.0));
}
int y_to_pixels(int units) {
    return static_cast<int>(std::lround(units / 4.0));
}
int x_to_units(int pixels) {
    return static_cast<int>(std::lround(pixels * 32 / 7.0));
}
int y_to_units(int pixels) {
    return pixels * 4;
}

}  // namespace host
