#pragma once

#include "host/window/window.h"

void f_long2rgb(long lg_color, int& r, int& g, int& b);

/// Paints the background of an open window from one colour to the other, from left to right ("H") or from top to bottom
/// ("V"): behind its controls when `bl_bringtotop` brings them to the front, else over them. A later call paints anew;
/// a change of size needs none.
void f_gradientwindow(host::window& w_window, const QString& st_direction, long lg_startcolor, long lg_endcolor,
                      bool bl_bringtotop);

/// What the gradient shows so far from its start, of a length in units.
host::colour gradient_colour(long start, long end, int at, int length);
