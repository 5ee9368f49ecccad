#pragma once

#include "kerv_4/desk/desk_page.h"

/// A page with nothing to work with yet: its frames, and a notice that says so.
class closed_page : public desk_page {
public:
    closed_page(host::tab& parent, const host::design& placed)
        : desk_page{parent, placed},
          p_page{*this, {.width = 365, .height = 320, .picturename = placed.tag}},
          st_page{*this,
                  {.width = 1600,
                   .height = 96,
                   .text = *placed.text + "尚未开放",
                   .textsize = 12,
                   .textcolor = host::rgb(128, 128, 128),
                   .backcolor = host::white,
                   .alignment = host::align::center}} {
        resize.extend([this] {
            p_page.move_to((width() - p_page.width()) / 2, (height() - p_page.height()) / 2 - 100);
            st_page.move_to((width() - st_page.width()) / 2, p_page.y() + p_page.height() + 80);
        });
    }

private:
    host::picture p_page;
    host::static_text st_page;
};
