#pragma once

#include "host/window/window.h"

void f_long2rgb(long lg_color, int& r, int& g, int& b);

/// Paints the background of an open window from one colour to the other, from left to right ("H") or from top to bottom
/// ("V"): behind its controls when `bl_bringtotop` brings them to the front, else over them. A later call paints it
/// again; the gradient follows changes of size by itself.
void f_gradientwindow(host::window& w_window, const QString& st_direction, long lg_startcolor, long lg_endcolor,
                      bool bl_bringtotop);

/// The colour at a distance from the start of a gradient. Distance and length are in units.
host::colour gradient_colour(long start, long end, int at, int length);
