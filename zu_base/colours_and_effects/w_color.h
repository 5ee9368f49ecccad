#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"

/// A chart of colours that go well together. The tag of a sample says what it is good for.
class w_color : public host::window {
public:
    w_color();

private:
    std::vector<std::unique_ptr<host::static_text>> make_samples();

    std::vector<std::unique_ptr<host::static_text>> samples_ = make_samples();
    host::group_box gb_1{*this, {.x = 2094, .y = 32, .width = 681, .height = 732, .text = "标题可用", .textsize = 11}};
    host::group_box gb_2{*this, {.x = 2793, .y = 28, .width = 681, .height = 732, .text = "正文可用", .textsize = 11}};
    host::rectangle r_1{
        *this, {.x = 2094, .y = 784, .width = 1385, .height = 412}, {.linecolor = 32633329, .fillcolor = 32633329}};
};
