/*
 * Paints a push button from its state: enabled or not, the look held by mouse_, the focus, the
 * picture and the caption. Setters such as of_text store a value and ask for a redraw; the face
 * callback then runs draw, which paints the frame first and lays picture and caption over it.
 * Changes of look arrive through mouse_, whose handler also moves the focus and switches the inner
 * line.
 */
#include "zu_base/xp_style_controls/uo_xpbutton.h"

#include "zu_base/common/parent_colour.h"
#include "zu_base/common/unit_line.h"

using host::rgb;

uo_xpbutton::uo_xpbutton(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 686, .height = 116, .textsize = 9}.with(placed)} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.look.extend([this](int look) {
        // of_drawlowered asks for the same look from a script, so the focus moves only if mouse_
        // also counts as pressed.
        if (look == pressing::lowered && mouse_.pressed())
            of_setfoucs();
        of_showln2(look == pressing::raised);
    });
    mouse_.click.extend([this] { clicked(); });
    // Read in the constructor event, so a picture_name assigned before that event is the one
    // checked and shown.
    constructor.extend([this] {
        of_setcolor();
        of_addpicture(picture_name);
        of_showpic();
        of_text(tag());
    });
}

void uo_xpbutton::of_setcolor() {
    of_backcolor(parent_colour(*this));
}

// Only the closing exclamation mark is tested. A refused name empties picture_name, but
// shown_picture_ keeps its value until of_showpic copies the field.
void uo_xpbutton::of_addpicture(const QString& as_picturename) {
    const bool built_in = as_picturename.endsWith('!');
    picture_name = built_in ? as_picturename : "";
    if (built_in)
        of_showpic();
}

void uo_xpbutton::of_showpic() {
    shown_picture_ = picture_name;
    redraw();
}

// The caption is kept in cb_focus alone; draw reads it back from there.
void uo_xpbutton::of_text(const QString& as_text) {
    cb_focus.set_text(as_text);
    redraw();
}

void uo_xpbutton::of_showln2(bool bl_show) {
    ln2_shown_ = bl_show;
    redraw();
}

void uo_xpbutton::of_enabled(bool ab_enabled) {
    set_enabled(ab_enabled);
    mouse_.hold(false);  // ends the look that a script has given it
}

// At 686 by 116 the picture lies at (35, 28) and the caption at (128, 34), 513 wide. Lowered, the
// picture moves by 5 both ways, to (40, 33), and the caption to (136, 39): 3 further to the right,
// from the gap of 23 instead of 20. Without a picture the caption starts at 32 and is 628 wide.
uo_xpbutton::places uo_xpbutton::of_calc(bool lowered) const {
    constexpr QSize picture{73, 60};
    constexpr int caption_height = 48;
    const int down = lowered ? 5 : 0;
    const int picture_y = (height() - picture.height()) / 2 + down, caption_y = (height() - caption_height) / 2 + down;
    if (shown_picture_.isEmpty())
        return {{}, {32 + down, caption_y, width() - 58, caption_height}};
    const QRect placed{QPoint{35 + down, picture_y}, picture};
    return {placed,
            {placed.x() + picture.width() + (lowered ? 23 : 20), caption_y, width() - picture.width() - 100,
             caption_height}};
}

void uo_xpbutton::draw(host::canvas& on) const {
    using c = host::canvas;
    const int look = mouse_.shown();
    draw_frame(on, look);
    // A disabled button keeps its contents in place even if its look is lowered.
    const auto [picture, caption] = of_calc(enabled() && look == pressing::lowered);
    // Only the corner is converted from units; the size stays 16 by 16 pixels.
    on.picture(shown_picture_, QRect{pixels_of(picture).topLeft(), QSize{16, 16}}, enabled());
    on.set_textcolor(greyed() ? rgb(161, 161, 146) : 0);
    on.text(cb_focus.text(), pixels_of(caption), c::centre | c::middle | c::one_line);
    // A QRect made of two points includes both, hence the 1 taken off each end.
    if (!greyed() && cb_focus.has_focus())
        on.focus_frame(
            {QPoint{5, 5}, QPoint{host::x_to_pixels(width() - 18) - 1, host::y_to_pixels(height() - 15) - 1}});
}

void uo_xpbutton::draw_frame(host::canvas& on, int look) const {
    // Outer and middle edges: left, top, right, bottom.
    struct edges {
        std::array<host::colour, 4> outer, middle;
    };
    static constexpr edges disabled{{rgb(200, 200, 184), rgb(200, 200, 184), rgb(200, 200, 184), rgb(200, 200, 184)},
                                    {rgb(248, 244, 232), rgb(248, 244, 232), rgb(248, 244, 232), rgb(248, 244, 232)}};
    static constexpr edges resting{{rgb(250, 214, 252), rgb(250, 250, 252), rgb(204, 174, 205), rgb(204, 174, 205)},
                                   {rgb(250, 250, 252), rgb(250, 250, 252), rgb(214, 214, 190), rgb(214, 214, 190)}};
    static constexpr edges focused{{rgb(144, 176, 232), rgb(208, 232, 255), rgb(160, 192, 140), rgb(136, 172, 232)},
                                   {rgb(160, 192, 240), rgb(191, 212, 248), rgb(144, 176, 232), rgb(104, 132, 240)}};
    static constexpr edges raised{{rgb(255, 220, 144), rgb(255, 240, 208), rgb(204, 174, 205), rgb(232, 152, 0)},
                                  {rgb(248, 204, 104), rgb(255, 216, 136), rgb(248, 188, 72), rgb(255, 216, 136)}};
    static constexpr edges lowered{{rgb(216, 212, 200), rgb(208, 204, 192), rgb(255, 212, 128), rgb(240, 240, 240)},
                                   {rgb(224, 220, 208), rgb(224, 216, 208), rgb(232, 228, 224), rgb(232, 228, 224)}};
    // The first match wins: grey hides every other look, and lowered or raised edges hide those of
    // the focus.
    const auto& [outer, middle] = greyed()                    ? disabled
                                  : look == pressing::lowered ? lowered
                                  : look == pressing::raised  ? raised
                                  : cb_focus.has_focus()      ? focused
                                                              : resting;
    // The focus changes the edges but not the face, which stays raisedcolor.
    const auto face = greyed() ? disabledcolor : look == pressing::lowered ? loweredcolor : raisedcolor;
    const int w = width(), h = height();
    on.box(on.area(), face, greyed() ? rgb(200, 200, 184) : rgb(0, 60, 120), 3);
    draw_lines(on, {{5, 8, 5, h - 8, outer[0]},
                    {8, 5, w - 10, 5, outer[1]},
                    {w - 8, 8, w - 8, h - 10, outer[2]},
                    {8, h - 8, w - 10, h - 8, outer[3]},
                    {7, 8, 7, h - 8, middle[0]},
                    {8, 7, w - 8, 7, middle[1]},
                    {w - 12, 8, w - 12, h - 8, middle[2]},
                    {12, h - 11, w - 12, h - 11, middle[3]}});
    // Takes its colours from the raised set whatever edges were chosen above, since of_showln2 can
    // switch the line on under another look.
    if (enabled() && ln2_shown_)
        draw_lines(on, {{13, 8, 13, h - 8, raised.middle[0]},
                        {8, 12, w - 14, 12, raised.middle[1]},
                        {w - 20, 8, w - 20, h - 8, raised.middle[2]},
                        {12, h - 15, w - 12, h - 15, raised.middle[3]}});
}
