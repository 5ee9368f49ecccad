/*
 * Measures and paints the items of a start menu. Level 0 gets 32-pixel icons and a banner at the
 * left, deeper levels get 16-pixel icons and no banner. of_measureitem and of_drawitem must agree
 * on the space left of the text, or captions lose their room. menustyle decides only how the
 * selected item is filled.
 */
#include "zu_base/start_menu/nvo_startmenu_class.h"

static constexpr int banner_width = 24;

QSize nvo_startmenu_class::of_measureitem(const ust_menuinfo& item) const {
    const bool first = item.level == 0;
    // With a menu_line of 20 a separator is 6 high, a first-level item 33, which leaves room for
    // its icon, and a deeper one 23.
    const int height = item.menupt->text == "-" ? menu_line / 3 : first ? menu_line * 3 / 2 + 3 : menu_line + 3;
    // 60 in the first level is the banner's 24 plus the 36 before the text in of_drawitem; deeper
    // items need just the 24.
    return {text_width(item) + (first ? 36 : 0) + 24, height};
}

void nvo_startmenu_class::of_drawitem(host::canvas& on, const QRect& box, bool selected,
                                      const ust_menuinfo& item) const {
    const bool first = item.level == 0, enabled = item.menupt->enabled;
    // The topmost item paints the banner for the full height of the menu. The others keep out of
    // it, because `room` starts to its right.
    if (first && box.top() == 0)
        draw_banner(on);
    const auto room = box.adjusted(first ? banner_width : 0, 0, 0, 0);
    const int middle = room.top() + room.height() / 2;
    // A disabled item is drawn as unselected even under the pointer.
    selected = selected && enabled;
    if (selected)
        draw_selection(on, room);
    else
        on.fill(room, color_menu);
    // A grey line with a white one below it looks engraved.
    if (!enabled && item.menupt->text == "-") {
        const int start = room.left() + 2, end = room.left() + room.width() - 1;
        on.line({start, middle}, {end, middle}, host::rgb(128, 128, 128));
        return on.line({start, middle + 1}, {end, middle + 1}, host::white);
    }
    const int icon = first ? 32 : 16;
    // Centres the icon: top 33, height 33 and icon 32 give (66 + 33 - 32) / 2 = 33.
    draw_icon(on, item, {room.left() + (selected ? 2 : 3), (2 * room.top() + room.height() - icon) / 2}, icon, enabled);
    of_drawtext(on, caption(item), room.adjusted(first ? 36 : 24, 0, 0, 0),
                host::canvas::one_line | host::canvas::middle,
                selected  ? look::selected
                : enabled ? look::enabled
                          : look::disabled);
    // This gradient runs to the right, so the arrow lies on color_end.
    if (selected && menustyle == style_gradient)
        on.set_textcolor(readable_on(color_end));  // for the arrow at the right
}

void nvo_startmenu_class::draw_banner(host::canvas& on) {
    const int height = on.area().height();
    of_fillwithgradient(on, {0, 0, banner_width, height}, host::rgb(0, 0, 100), host::rgb(0, 0, 255), bands::downward);
    on.set_font(large_font());
    on.set_textcolor(host::white);
    on.turned_text("Windows XP", {1, height - 8}, 90);
    // Font and colour are put back because the item itself is drawn on the same canvas next.
    on.set_font({});
    on.set_textcolor(color_menutext);
}

void nvo_startmenu_class::draw_selection(host::canvas& on, const QRect& box) const {
    switch (menustyle) {
        case style_normal:
            on.fill(box, color_highlight);
            on.set_textcolor(color_highlighttext);
            break;
        case style_gradient:
            of_fillwithgradient(on, box, color_start, color_end, bands::rightward);
            break;
        case style_vgradient:
            of_fillwithgradient(on, box, color_start, color_end, bands::downward);
            break;
        case vheadergradient:
            of_fillwithgradient(on, box, color_end, color_start, bands::upper_half);
            break;
        case vedgegradient:
            of_fillwithgradient(on, box, color_end, color_start, bands::from_both_edges);
            break;
        case style_officexp:
            of_xprect(on, box, violet);
            break;
        case style_officexp2:
            of_xprect(on, box, orange);
            break;
        // An unknown style paints no background.
        default:
            break;
    }
}
