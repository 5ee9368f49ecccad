/*
 * Draws the shared parts of tool bars: a two-line groove, a button edge and a caption. The two
 * free functions keep no state; the caller passes the canvas, the box and the button's condition
 * at each drawing.
 */
#include "zu_base/toolbars/tool_look.h"

namespace tool_look {

groove::groove(host::container& parent, const host::design& placed, Qt::Orientation direction)
    : user_object{parent, host::design{.backcolor = host::transparent}.with(placed)} {
    // Reads height and width at each drawing, so the lines follow a change of size.
    set_face([this, direction](host::canvas& on) {
        if (direction == Qt::Vertical)
            draw_lines(on, {{5, 8, 5, height() - 4, grey}, {9, 8, 9, height() - 4, host::white}});
        else
            draw_lines(on, {{0, 0, width(), 0, grey}, {0, 4, width(), 4, host::white}});
    });
}

void draw_edge(host::canvas& on, const QRect& box, bool lowered) {
    const auto upper = lowered ? grey : host::white, lower = lowered ? host::white : grey;
    // Adds width and height itself, since QRect::right() and bottom() give one less. The box {5,
    // 4, 256, 156} ends at 261 and 160.
    const int left = box.x(), top = box.y(), right = left + box.width(), bottom = top + box.height();
    draw_lines(on, {{left, top, right, top, upper},
                    {left, top, left, bottom, upper},
                    {left, bottom, right, bottom, lower},
                    {right, top, right, bottom + 4, lower}});
}

void draw_caption(host::canvas& on, const QString& text, const QRect& box, bool enabled) {
    using c = host::canvas;
    constexpr auto layout = c::centre | c::middle | c::one_line | c::no_clip;
    const auto place = pixels_of(box);
    if (!enabled)
        return on.engraved_text(text, place, layout);
    on.set_textcolor(host::window_text);
    on.text(text, place, layout);
}

}  // namespace tool_look
