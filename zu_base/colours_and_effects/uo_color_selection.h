#pragma once

#include "host/window/controls.h"
#include "host/window/scroll_bar.h"

/// Mixes a colour of red, green and blue.
class uo_color_selection : public host::user_object {
public:
    uo_color_selection(host::container& parent, const host::design& placed);

    void uf_set_rgb(long al_rgb);
    long uf_get_rgb() const { return host::rgb(red_.value, green_.value, blue_.value); }

    host::event<> color_changed{*this, "color_changed"};  ///< the user has changed the colour

private:
    /// One part of the colour: its name, its bar and its number.
    struct component {
        component(uo_color_selection& in, const char* name, host::colour shown, host::colour ink, int y, int taborder);
        void show(int number);

        int value = 0;
        host::static_text label;
        host::h_scroll_bar bar;
        host::single_line_edit entry;
    };
    void mix();

    component red_{*this, "红：", 255, host::window_text, 136, 10},
        green_{*this, "绿：", 65280, host::window_text, 228, 30}, blue_{*this, "蓝：", 16711680, host::white, 324, 50};
    host::round_rectangle rr_1{
        *this,
        {.x = 224, .y = 24, .width = 274, .height = 76},
        {.linecolor = 1090519039, .fillcolor = host::white, .cornerheight = 40, .cornerwidth = 41}};
};
