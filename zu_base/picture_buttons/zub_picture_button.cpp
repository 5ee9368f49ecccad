/*
 * Paints a button from its settings and its current state. The setters and turn_to change a value
 * and ask for a redraw; draw then gathers picture, ground, text colour and edge through virtual
 * functions, which derived buttons can replace. The layout comes from at_rest in units and is
 * turned into pixels only for drawing.
 */
#include "zu_base/picture_buttons/zub_picture_button.h"

#include "host/system/pictures.h"
#include "zu_base/common/unit_line.h"

zub_picture_button::zub_picture_button(host::container& parent, const host::design& placed,
                                       const zub_picture_design& look, int picture_x)
    : user_object{parent, host::design{.textsize = 9, .backcolor = host::button_face}.with(placed)},
      zub_picture_design{look},
      picture_x_{picture_x} {
    set_face([this](host::canvas& on) { draw(on); });
    constructor.extend([this] {
        // Without a tooltip none is added here, and ii_tooltipid stays 0.
        if (!tooltip.isEmpty())
            ii_tooltipid = iuo_tooltip.addtool(*this, tooltip, 0);
        if (buttonwidth != 0 && buttonheight != 0)
            of_pixelresize(buttonwidth, buttonheight);
    });
}

void zub_picture_button::of_setbitmap(host::colour al_picturemaskcolor) {
    pmaskcolor = al_picturemaskcolor;
    redraw();
    show();
}

void zub_picture_button::of_setenabled(bool ab_enabled) {
    // The state in shown_ is left alone, so enabling the button again brings back the last one
    // set.
    buttonenabled = ab_enabled;
    redraw();
}

void zub_picture_button::turn_to(state look) {
    shown_ = look;
    redraw();
}

void zub_picture_button::of_pixelresize(int ai_pixelwidth, int ai_pixelheight) {
    set_size(host::x_to_units(ai_pixelwidth), host::y_to_units(ai_pixelheight));
}

QString zub_picture_button::picture() const {
    // Being disabled goes before the state of the mouse. Hovered and pushed share one picture.
    const auto& special = !buttonenabled       ? disablpicturename
                          : shown() == resting ? normalpicturename
                                               : moveinpicturename;
    return special.isEmpty() ? normalpicturename : special;
}

zub_picture_button::places zub_picture_button::at_rest() const {
    // The width of the caption is estimated from its number of characters and not measured in the
    // font.
    constexpr int character_width = 28, line_height = 48;
    // A name with "!" at its end counts as 16 by 16 without a lookup. expandedTo turns the
    // negative sides of an invalid size into 0.
    const auto pixels = normalpicturename.isEmpty()       ? QSize{0, 0}
                        : normalpicturename.endsWith('!') ? QSize{16, 16}
                                                          : host::picture_size(normalpicturename).expandedTo({0, 0});
    const QSize size{host::x_to_units(pixels.width()), host::y_to_units(pixels.height())};
    const int x = buttontext.isEmpty() ? (width() - size.width()) / 2 : picture_x_;
    const int beside = x + size.width(), text_width = character_width * static_cast<int>(buttontext.size());
    // Centres the caption in the room right of the picture, less 4. With a width of 400, a picture
    // ending at 93 and four characters, 112 wide, 195 are left over, and the caption starts at 93
    // + 97.5 - 4, cut to 186.
    return {{QPoint{x, (height() - size.height()) / 2}, size},
            {static_cast<int>(beside + (width() - beside - text_width) * 0.5 - 4), (height() - line_height) / 2}};
}

void zub_picture_button::draw(host::canvas& on) const {
    using c = host::canvas;
    constexpr host::colour light = 1090519039, dark = host::rgb(128, 128, 128);
    on.fill(on.area(), ground());
    const bool down = sunken();
    const auto [picture_place, caption_place] = at_rest();
    // Depends on the state and not on sunken(), so a derived button can have a sunken edge without
    // its contents moving.
    const auto shifted = [&](QRect place) { return shown() == pushed ? place.translated(1, 1) : place; };

    // Uses the size of the normal picture for whichever one is shown, so the caption doesn't jump
    // when the picture changes.
    const auto drawn = host::load_without_ground(picture(), pixels_of(picture_place).size(), host::resolve(pmaskcolor));
    on.picture(drawn, shifted(pixels_of(picture_place)).topLeft());

    const auto room = shifted(pixels_of({caption_place, QSize{width(), 48}}));
    constexpr auto layout = c::middle | c::one_line | c::no_clip;
    // The light copy, one pixel down and right, must come first: the dark text on top of it then
    // looks engraved.
    if (!buttonenabled) {
        on.set_textcolor(light);
        on.text(buttontext, room.translated(1, 1), layout);
    }
    on.set_textcolor(buttonenabled ? ink() : dark);
    on.text(buttontext, room, layout);

    // QRect's right and bottom are the last pixels inside: 79 for a width of 80 from 0. Light
    // above and left looks raised; swapping the two colours makes it look sunken.
    const int right = on.area().right(), bottom = on.area().bottom();
    on.line({1, 1}, {right, 1}, down ? dark : light);
    on.line({1, 1}, {1, bottom}, down ? dark : light);
    on.line({1, bottom}, {right + 1, bottom}, down ? light : dark);
    on.line({right, 1}, {right, bottom}, down ? light : dark);
}
