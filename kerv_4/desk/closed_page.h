/*
 * Shows a picture and a grey line of text, the page's own title with a fixed notice behind it, in
 * the middle of a background bar. One resize script places everything, and clear() has nothing to
 * do as the page takes no input.
 */
#pragma once

#include "kerv_4/desk/desk_page.h"

/// A page that says that its work is not offered yet.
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
                   .alignment = host::align::center}},
          rr_page{*this, {.x = 69, .y = 16}} {
        // The bar is sized first because the picture and the text are centred on its new width;
        // the text then hangs 60 below the picture.
        resize.extend([this] {
            rr_page.set_size(width() - 150, height() - 93);
            const auto middle = [this](const host::control& one) {
                return rr_page.x() + (rr_page.width() - one.width()) / 2;
            };
            p_page.move_to(middle(p_page), rr_page.height() / 2 - 250);
            st_page.move_to(middle(st_page), p_page.y() + p_page.height() + 60);
        });
    }

    void clear() override {}

private:
    host::picture p_page;
    host::static_text st_page;
    desk_bar rr_page;
};
