#include "zu_base/group_panel/uo_qq_header.h"

#include "zu_base/common/unit_line.h"

uo_qq_header::uo_qq_header(host::container& parent, const host::design& placed)
    : drawn_button{parent,
                   host::design{.width = 544, .textsize = 10}.with(placed),
                   {.needs_press = false, .rises_when_moved = true}} {
    set_height(header_height);
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.click.extend([this] { ue_clicked(); });
    constructor.extend([this] {
        if (!tag().isEmpty())
            of_text(tag());
        of_backcolor(host::rgb(192, 192, 192));
    });
}

void uo_qq_header::of_text(const QString& st_text) {
    caption_ = st_text;
    redraw();
}

void uo_qq_header::of_enabled(bool bl_enabled) {
    set_enabled(bl_enabled);
    redraw();
}

void uo_qq_header::draw(host::canvas& on) const {
    using c = host::canvas;
    constexpr host::colour grey = host::rgb(128, 128, 128), black = 0;
    const int w = width(), h = height();
    const bool rests = mouse_.shown() == pressing::flat, lowered = mouse_.shown() == pressing::lowered;
    const auto upper = lowered ? black : host::white, lower = lowered ? host::white : rests ? grey : black;
    on.fill(on.area(), rests ? backcolor() : in_focuscolor);
    draw_lines(on, {{5, 4, w - 2, 4, upper},
                    {5, 4, 5, h - 4, upper},
                    {9, h - 4, w - 2, h - 4, lower},
                    {w - 4, 4, w - 4, h - 4, lower}});
    if (!rests)
        draw_lines(on, {{w - 8, 4, w - 8, h - 4, grey}, {11, h - 8, w - 7, h - 8, grey}});
    on.set_textcolor(!enabled() ? grey : rests ? black : host::rgb(0, 0, 255));
    on.text(caption_, pixels_of({27, 20, w - 36, h - 32}), c::centre | c::middle | c::one_line);
}
