#pragma once

namespace host {

/// Layouts are measured in units: 16 pixels are 73 units across and 64 units down. Sizes and places are kept as they
/// were given and turned into pixels only for Qt.
int x_to_pixels(int units);
int y_to_pixels(int units);
int x_to_units(int pixels);
int y_to_units(int pixels);

}  // namespace host
