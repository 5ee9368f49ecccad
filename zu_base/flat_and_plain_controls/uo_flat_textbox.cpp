#include "zu_base/flat_and_plain_controls/uo_flat_textbox.h"

#include "zu_base/common/parent_colour.h"
#include "zu_base/common/unit_line.h"

uo_flat_textbox::uo_flat_textbox(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 585, .height = 96, .pointer = "IBeam!"}.with(placed)} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.look.extend([this](int look) {
        if (look == pressing::flat)
            return of_flat();
        of_down();
        if (look == pressing::lowered)
            of_setfocus();
    });
    resize.extend([this] { of_paint(); });
    getfocus.extend([this] { of_setfocus(); });
    sle_1.getfocus.extend([this] {
        of_down();
        ue_getfocus();
        if (in_bl_autoselect)
            of_selecttext(1, of_text().size());
    });
    sle_1.losefocus.extend([this] {
        ue_losefocus();
        of_flat();
    });
    sle_1.modified.extend([this] { ue_modified(); });
    constructor.extend([this] {
        set_backcolor(parent_colour(*this));
        if (!tag().isEmpty())
            of_text(tag());
        of_paint();
        of_enabled(enabled());
    });
}

void uo_flat_textbox::of_enabled(bool bl_enabled) {
    set_enabled(bl_enabled);
    sle_1.set_textcolor(bl_enabled ? host::window_text : host::rgb(128, 128, 128));
}

void uo_flat_textbox::of_paint() {
    sle_1.place(15, 10, width() - 23, height() - 20);
    of_flat();
}

void uo_flat_textbox::of_down() {
    down_ = true;
    redraw();
}

void uo_flat_textbox::of_flat() {
    down_ = sle_1.has_focus();
    redraw();
}

void uo_flat_textbox::draw(host::canvas& on) const {
    constexpr host::colour grey = host::rgb(128, 128, 128), black = 0;
    const int w = width(), h = height();
    draw_lines(on, {{2, 2, w - 4, 2, grey},
                    {2, 2, 2, h - 4, grey},
                    {0, h - 4, w - 4, h - 4, host::white},
                    {w - 4, 2, w - 4, h - 4, host::white}});
    if (down_)
        draw_lines(on, {{7, 6, w - 9, 6, black}, {5, 7, 5, h - 8, black}});
}
