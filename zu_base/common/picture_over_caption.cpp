/*
 * Draws a button from stored colours, pictures and a caption, choosing among them by the look that
 * `mouse_` reports and by whether the button is enabled. A click in `mouse_` is passed on as
 * ue_clicked. start() is a step of its own after construction: it reads the tag and the parent's
 * colour, then of_paint() fills in what is still 0.
 */
#include "zu_base/common/picture_over_caption.h"

#include "host/system/pictures.h"
#include "zu_base/common/parent_colour.h"
#include "zu_base/common/unit_line.h"

picture_over_caption::picture_over_caption(host::container& parent, const host::design& placed, pressing::rules rules,
                                           layout layout)
    : drawn_button{parent, host::design{.textsize = 10}.with(placed), rules}, layout_{layout} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.click.extend([this] { ue_clicked(); });
}

void picture_over_caption::start() {
    of_backcolor(parent_colour(*this));
    of_linecolor(parent_colour(*this));
    of_text(tag());
    of_paint();
}

void picture_over_caption::of_text(const QString& st_text) {
    caption_ = st_text;
    redraw();
}

// Only empty variants are filled: after of_picture("a") and then of_picture("b"), the normal
// picture is "b", but the other two are still "a".
void picture_over_caption::of_picture(const QString& st_picture) {
    picture = st_picture;
    for (auto* other : {&focuspicture, &disablepicture})
        if (other->isEmpty())
            *other = st_picture;
    redraw();
}

void picture_over_caption::of_backcolor(host::colour lg_backcolor) {
    backgroundcolor = lg_backcolor;
    show_colours();
}

void picture_over_caption::of_enabled(bool bl_enabled) {
    set_enabled(bl_enabled);
    of_paint();
}

// 0 means "not chosen", so a colour set to 0 is replaced here. The default is stored in the field
// and stays until a setter changes it.
void picture_over_caption::of_paint() {
    const auto usual = [](host::colour& chosen, host::colour value) {
        if (chosen == 0)
            chosen = value;
    };
    usual(focuscolor, host::rgb(165, 169, 199));
    usual(linecolor, host::rgb(192, 192, 192));
    usual(backgroundcolor, host::rgb(224, 224, 224));
    show_colours();
    redraw();
}

void picture_over_caption::show_colours() {
    set_backcolor(enabled() ? backgroundcolor : host::rgb(192, 192, 192));
    set_textcolor(enabled() ? fontcolor : host::rgb(128, 128, 128));
}

void picture_over_caption::draw(host::canvas& on) const {
    using c = host::canvas;
    const int look = mouse_.shown(), w = width(), h = height();
    const bool rests = look == pressing::flat;
    if (!rests)
        on.fill(on.area(), focuscolor);
    // Raised gives a white upper and a 0 lower edge; lowered and slid_off both give the reverse,
    // and flat hides the edges in linecolor.
    const host::colour upper = rests ? linecolor : look == pressing::raised ? host::white : 0;
    const host::colour lower = rests ? linecolor : look == pressing::raised ? 0 : host::white;
    draw_lines(on, {{5, 0, w - 2, 0, upper},
                    {0, 0, 0, h - 4, upper},
                    {layout_.edge_x, h - 6, w - 2, h - 6, lower},
                    {w - 6, 0, w - 6, h - 4, lower}});
    const auto drawn = host::load_picture(!enabled() ? disablepicture : rests ? picture : focuspicture);
    // Centred by its size on screen, whatever its pixel density: 32 wide in an area of 100 starts
    // at (100 - 32) / 2 = 34.
    on.picture(drawn, {(on.area().width() - drawn.deviceIndependentSize().toSize().width()) / 2,
                       host::y_to_pixels(layout_.picture_y)});
    on.text(caption_, pixels_of({20, layout_.caption_y, w - 40, layout_.caption_height}),
            c::centre | c::middle | c::one_line);
}
