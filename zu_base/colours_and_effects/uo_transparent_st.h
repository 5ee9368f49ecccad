#pragma once

#include "host/window/controls.h"

// Texts over whatever is painted behind them.

class uo_transparent_st : public host::static_text {
public:
    uo_transparent_st(host::container& parent, const host::design& placed)
        : static_text{parent,
                      host::design{.width = 937, .height = 72, .text = "透明st", .textsize = 10}.with(placed).with(
                          {.backcolor = host::transparent})} {}
};

/// A smaller text, which leaves the mouse to what lies behind it.
class uo_statictext : public host::static_text {
public:
    uo_statictext(host::container& parent, const host::design& placed)
        : static_text{parent,
                      host::design{.width = 288, .height = 72, .text = "none", .enabled = false}.with(placed).with(
                          {.backcolor = host::transparent})} {}
};
