#pragma once

#include "host/window/tree_view.h"
#include "tests/gallery/gallery.h"

/// The classes on the left, the page of the chosen one on the right, and below it the events that it raises.
class w_gallery : public host::window {
public:
    w_gallery();

    gallery::page& show_page(const gallery::listed& entry);
    void close_page();

    host::single_line_edit sle_search{*this, {.x = 37, .y = 32, .width = 1151, .height = 92, .taborder = 10}};
    host::tree_view tv_classes{*this, {.x = 37, .y = 148, .width = 1151, .height = 2500, .taborder = 20}};
    host::static_text st_about{*this, {.x = 1225, .y = 32, .width = 3200, .height = 92, .weight = 700}};
    host::multi_line_edit mle_log{
        *this, {.x = 1225, .y = 2072, .width = 3200, .height = 576, .taborder = 30}, {.displayonly = true}};

private:
    void list_classes();
    void watch(host::control& control);
    void log(const QString& line);

    host::ref<gallery::page> page_;
};
