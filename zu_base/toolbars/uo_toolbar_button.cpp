/*
 * Measures, draws and runs a button that stands for a menu item. A mouse click first changes a
 * checked or radio button, then raises clicked, whose handler choose runs the item or opens its
 * submenu. of_setsize derives the size from picture, caption and triangle, and of_places divides
 * that size among them for both of_setposition and draw. So after a change of content, size comes
 * first and position second.
 */
#include "zu_base/toolbars/uo_toolbar_button.h"

#include "host/value/text.h"
#include "zu_base/toolbars/tool_look.h"

static constexpr int caption_height = 52;

uo_toolbar_button::uo_toolbar_button(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 311, .height = 204, .backcolor = 12632256}.with(placed)} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.look.extend([this] { of_setposition(); });
    mouse_.click.extend([this] {
        // A click leaves a radio button that is down as it is, while a "Checked" one flips both
        // ways. clicked is raised in either case.
        if (buttontype == "Checked" || (buttontype == "RadioButton" && !checked))
            of_checked();
        clicked();
    });
    clicked.extend([this] { choose(); });
    constructor.extend([this] {
        // The caption is settled first, since of_setsize measures it.
        of_buttontext(buttontext.isEmpty() ? tag() : buttontext);
        if (!tooltip.isEmpty())
            of_settooltip(tooltip);
        uo_triangle.of_setenabled(enabled());
        of_setsize();
        of_setposition();
    });
}

void uo_toolbar_button::choose() {
    if (!im_menuid)
        return;
    // Copied before the item's clicked event runs, so its handlers find the new state.
    if (buttontype == "Checked")
        im_menuid->checked = checked;
    if (!uo_triangle.visible()) {
        im_menuid->clicked();
        return;
    }
    // While this is set, lowered() holds, so the button is drawn down as long as its menu is open,
    // whatever the mouse does.
    menu_open_ = true;
    of_setposition();
    host::pop_menu(*im_menuid, *this, 0, height());
    menu_open_ = false;
    if (alive())
        of_setposition();
}

void uo_toolbar_button::of_checked() {
    if (buttontype != "Checked" && buttontype != "RadioButton")
        return;
    checked = !checked;
    // Only a button going down looks for others of its group. The one it finds goes up through the
    // same method, skips this loop and so ends the recursion.
    if (checked && buttontype == "RadioButton")
        for (auto* control : parent().controls())
            if (auto* other = dynamic_cast<uo_toolbar_button*>(control);
                other && other != this && other->radiogroup == radiogroup && other->checked)
                other->of_checked();
    of_setposition();
}

void uo_toolbar_button::of_drawbutton(const QString& as_type) {
    for (const auto& [type, look] :
         {std::pair{"Flat", pressing::flat}, {"Up", pressing::raised}, {"Down", pressing::lowered}})
        if (as_type == type)
            mouse_.show(look);
}

void uo_toolbar_button::of_buttontext(const QString& text) {
    buttontext = text;
    redraw();
}

void uo_toolbar_button::of_setstyle(const QString& style) {
    // Any other word becomes "Normal", a style that of_checked ignores.
    buttontype = style == "Checked" || style == "RadioButton" ? style : "Normal";
}

void uo_toolbar_button::of_settooltip(const QString& text) {
    tooltip = text;
    inv_tooltips.addtool(*this, text, 0);
}

void uo_toolbar_button::of_setpicture(const QString& name) {
    if (name.isEmpty())
        return;
    picture_name = name;
    redraw();
}

void uo_toolbar_button::of_setalign(const QString& align) {
    if (align == textalign)
        return;
    textalign = align == "None" || align == "Right" ? align : "Bottom";
    of_setsize();
    of_setposition();
}

void uo_toolbar_button::of_childmenu(bool on) {
    // The triangle's visibility is also the record that there is a submenu: choose, lowered,
    // of_setsize and of_places go by it.
    uo_triangle.set_visible(on);
}

void uo_toolbar_button::of_enabled(bool on) {
    set_enabled(on);
    uo_triangle.of_setenabled(on);
    redraw();
}

void uo_toolbar_button::of_enabledmenu(bool on) {
    im_menuid->enabled = on;
}

/// Estimated: a Chinese character takes the room of two others.
int uo_toolbar_button::caption_width() const {
    // Counts bytes in the code page, not characters: "Save" has four and gives 112, as do two
    // Chinese characters of two bytes each.
    return 28 * static_cast<int>(host::to_code_page(buttontext).size());
}

void uo_toolbar_button::of_setsize() {
    const int across = host::x_to_units(picture_size), down = host::y_to_units(picture_size);
    const int triangle = uo_triangle.visible() ? uo_triangle.width() : 0;
    if (textalign == "None")
        return set_size(across + (triangle > 0 ? triangle + 70 : 40), down + 40);
    const bool below = textalign == "Bottom";
    const int wide = below ? std::max(across, caption_width()) + 30 : across + caption_width() + triangle + 90;
    const int high = below ? down + caption_height + 50 : std::max(down, caption_height) + 30;
    // These lower limits hold for buttons with a caption; "None" has returned above with its own
    // size.
    set_size(std::max(wide, 240), std::max(high, 110));
}

uo_toolbar_button::places uo_toolbar_button::of_places() const {
    const auto cut = [](double place) { return static_cast<int>(place); };
    const int across = host::x_to_units(picture_size), down = host::y_to_units(picture_size), text = caption_width();
    const bool opens = uo_triangle.visible();
    if (textalign == "None") {
        const double x = opens ? (width() - across - uo_triangle.width()) / 2.0 : (width() - across) / 2.0 + 5;
        const QRect picture{cut(x), cut((height() - down) / 2.0 + 5), across, down};
        // The caption's box stays empty here, and draw skips the caption for "None".
        return {picture, {}, {picture.x() + across + 15, cut(picture.y() + down / 2.0 - 10)}};
    }
    if (textalign == "Bottom") {
        const QRect picture{cut((width() - across) / 2.0), cut((height() - down - caption_height) / 2.0), across, down};
        return {picture,
                {cut((width() - text) / 2.0), picture.y() + down + 10, text, caption_height},
                {picture.x() + across + 15, picture.y() + down - 20}};
    }
    // A submenu shifts the row 10 further left to make room for the triangle. With width 400,
    // picture 100 and text 120, the picture starts at 70, or at 60 with a submenu; in the latter
    // case the caption starts at 190 and the triangle at 315.
    const QRect picture{cut((width() - across - text) / 2.0 - (opens ? 30 : 20)), cut((height() - down) / 2.0 + 5),
                        across, down};
    const QRect caption{picture.x() + across + 30, cut((height() - caption_height) / 2.0), text, caption_height};
    return {picture, caption, {caption.x() + text + 5, cut(picture.y() + down / 3.0)}};
}

bool uo_toolbar_button::lowered() const {
    // A checked button with a submenu doesn't stay down for being checked.
    return menu_open_ || mouse_.shown() == pressing::lowered || (checked && !uo_triangle.visible());
}

/// Picture, caption and triangle move with the press.
void uo_toolbar_button::of_setposition() {
    // The triangle is a control of its own, so it is moved here, while draw shifts the rest. Both
    // use 5, which must stay equal for the parts to move together.
    const auto triangle = of_places().triangle + (lowered() ? QPoint{5, 5} : QPoint{});
    uo_triangle.move_to(triangle.x(), triangle.y());
    redraw();
}

void uo_toolbar_button::draw(host::canvas& on) const {
    on.fill(on.area(), backcolor());
    if (lowered() || mouse_.shown() == pressing::raised)
        tool_look::draw_edge(on, {3, 2, width() - 7, height() - 6}, lowered());
    const auto at = of_places();
    const int shift = lowered() ? 5 : 0;
    on.picture(picture_name, pixels_of(at.picture.translated(shift, shift)), enabled());
    if (textalign != "None")
        tool_look::draw_caption(on, buttontext, at.caption.translated(shift, shift), enabled());
}
