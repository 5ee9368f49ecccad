/*
 * Draws the button itself and leaves the focus and the caption text to cb_1, which shares mouse_
 * with it. The look reported by mouse_ and the focus of cb_1 decide in draw between flat, raised
 * and lowered; clicks reported by mouse_ are passed on as `clicked`.
 */
#include "zu_base/flat_and_plain_controls/uo_flat_btn.h"

#include "zu_base/common/parent_colour.h"
#include "zu_base/common/unit_line.h"

uo_flat_btn::uo_flat_btn(host::container& parent, const host::design& placed)
    : drawn_button{
          parent, host::design{.width = 329, .height = 96, .textsize = 10}.with(placed), {.leaving_cancels = false}} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.look.extend([this](int look) {
        // A lowered look alone doesn't move the focus; mouse_ must also report a press.
        if (look == pressing::lowered && mouse_.pressed())
            cb_1.set_focus();
    });
    mouse_.click.extend([this] { clicked(); });
    constructor.extend([this] {
        of_text(tag());
        of_backcolor(parent_colour(*this));
        if (enabled())
            cb_1.set_focus();
    });
}

void uo_flat_btn::of_text(const QString& st_text) {
    cb_1.set_text(st_text);
    redraw();
}

void uo_flat_btn::draw(host::canvas& on) const {
    using c = host::canvas;
    constexpr host::colour grey = host::rgb(128, 128, 128), black = 0;
    const int w = width(), h = height();
    // A press that has left the button still shows.
    const bool lowered = mouse_.shown() == pressing::lowered || mouse_.shown() == pressing::slid_off;
    const bool raised = !lowered && (mouse_.shown() == pressing::raised || cb_1.has_focus());
    // Light comes from the upper left: a raised button has white upper and black lower edges, a
    // lowered one the reverse, and a flat one white and grey.
    const auto upper = lowered ? black : host::white, lower = lowered ? host::white : raised ? black : grey;
    // The flat button keeps the background set by of_backcolor.
    if (raised || lowered)
        on.fill(on.area(), in_focuscolor);
    draw_lines(on, {{3, 2, w - 3, 2, upper},
                    {3, 2, 3, h - 4, upper},
                    {3, h - 4, w - 2, h - 4, lower},
                    {w - 4, 2, w - 4, h - 4, lower}});
    if (raised)
        draw_lines(on, {{w - 8, 2, w - 8, h - 4, grey}, {5, h - 8, w - 7, h - 8, grey}});
    // Pressing moves the caption 5 units right and down, from 27, 22 to 32, 27, at the same size.
    const auto caption = pixels_of({lowered ? 32 : 27, lowered ? 27 : 22, w - 48, h - 45});
    on.set_textcolor(enabled() ? black : grey);
    on.text(of_text(), caption, c::centre | c::middle | c::one_line);
    if (cb_1.has_focus())
        on.focus_frame(caption.adjusted(0, -2, 0, 2));
}
