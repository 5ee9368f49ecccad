/*
 * Measures and paints the items of a window's menu in the chosen styles. Registering the window
 * hands the branches below its visible top items to the base class, which later calls
 * of_measureitem and of_drawitem with the stored records. Drawing splits into a normal and a
 * selected path; both end in the same helpers for mark and texts. The styles are read anew at each
 * drawing, so a change shows with the next one. The helpers rely on the canvas's current text
 * colour, so backgrounds come before texts.
 */
#include "zu_base/owner_drawn_menu/nvo_supermenu_class.h"

#include <QFontMetrics>
#include <algorithm>

void nvo_supermenu_class::of_registerwindow(const host::window& aw_win) {
    // Kept even for a window without a menu. of_setvisible dereferences it, so a window must have
    // been registered before that is called.
    iw_win = aw_win;
    if (!aw_win.menuid)
        return;
    for (auto* top : aw_win.menuid->items())
        if (top->visible)
            of_registermenu(*top);
}

void nvo_supermenu_class::of_setvisible(host::menu_item& am_menu, bool ab_visible) {
    // Has to come before registering, which passes over hidden items: an item just shown, and what
    // lies below it, would otherwise stay unknown.
    am_menu.visible = ab_visible;
    of_registerwindow(*iw_win);
}

double nvo_supermenu_class::of_getshortcutkeyrate(const host::menu_item& am_menu) const {
    const QFontMetrics metrics{QFont{}};
    int texts = 0, keys = 0;
    // Items without a tab don't count. The widest text and the widest key may come from different
    // items: 90 and 30 give 90 / 120 = 0.75.
    for (const auto* item : am_menu.items())
        if (const auto tab = item->text.indexOf('\t'); tab >= 0) {
            // With this flag the "&" that marks an access key isn't counted in the width.
            const auto width = [&](const QString& text) { return metrics.size(Qt::TextShowMnemonic, text).width(); };
            texts = std::max(texts, width(item->text.left(tab)));
            keys = std::max(keys, width(item->text.mid(tab + 1)));
        }
    return texts + keys > 0 ? static_cast<double>(texts) / (texts + keys) : 0;
}

bool nvo_supermenu_class::of_iswhitespace(const QString& as_source) const {
    // The range runs from backspace to carriage return, with tab and line feed in it. The test for
    // empty is needed because all_of is true for an empty string.
    return !as_source.isEmpty() && std::all_of(as_source.begin(), as_source.end(),
                                               [](QChar one) { return one == ' ' || (one >= '\b' && one <= '\r'); });
}

QSize nvo_supermenu_class::of_measureitem(const ust_menuinfo& item) const {
    // A separator is 19 / 3 = 6 high and asks for no width of its own. Other items are 22 high,
    // with 22 beside the text for the mark.
    if (item.menupt->text == "-")
        return {0, menu_line / 3};
    return {text_width(item) + 22, menu_line + 3};
}

void nvo_supermenu_class::of_drawitem(host::canvas& on, const QRect& box, bool selected,
                                      const ust_menuinfo& item) const {
    // A selected item that is disabled, which includes separators, matches neither branch, so
    // nothing is drawn and it never gets a highlight.
    if (!selected)
        of_drawnormalitem(on, box, item);
    else if (item.menupt->enabled)
        of_drawselectitem(on, box, item);
}

void nvo_supermenu_class::of_drawnormalitem(host::canvas& on, const QRect& box, const ust_menuinfo& item) const {
    struct colours {
        host::colour items;
        int column = 0;  ///< the width of what lies behind the icons
        host::colour icons = host::transparent, edge = host::transparent;
        bool closed_above = false;
    };
    constexpr auto steel = host::rgb(127, 136, 147);
    // Unknown styles fall to the default, which has no column and leaves its edges transparent.
    const auto ground = [this]() -> colours {
        switch (menubkstyle) {
            case style_bkwhite:
                return {host::white, 20, host::rgb(240, 240, 240), host::rgb(200, 200, 200)};
            case style_bkgray:
                return {host::rgb(221, 227, 235), 20, host::rgb(156, 171, 186), steel, true};
            case style_bkgray_xp:
                return {host::white, 20, host::rgb(192, 192, 192), steel, true};
            case style_bkamb:
                return {host::white, 22, color_btnface};
            default:
                return {color_menu};
        }
    }();
    const QRect column{box.left(), box.top(), ground.column, box.height()};
    // The order matters: the column lies on the ground, its edges on both, and mark and texts on
    // top.
    on.fill(box, ground.items);
    on.fill(column, ground.icons);
    for (const int x : {column.left(), column.left() + ground.column})
        on.line({x, box.top()}, {x, box.top() + box.height()}, ground.edge);
    // The box is placed within the whole pop-up, so y = 0 is the top of the pop-up and not of this
    // item.
    if (ground.closed_above)
        on.line({column.left(), 0}, {column.right(), 0}, ground.edge);

    if (item.menupt->enabled) {
        draw_mark(on, box, item, 3);
        draw_texts(on, box, item, look::enabled);
    } else if (item.menupt->text == "-") {
        draw_separator(on, box);
    } else {
        draw_icon(on, item, box.topLeft() + QPoint{3, 3}, 16, false);
        draw_texts(on, box, item, look::disabled);
    }
}

void nvo_supermenu_class::draw_separator(host::canvas& on, const QRect& box) const {
    // The middle of the box: with its top at 40 and a height of 6 the line lies at 43.
    const int y = box.top() + box.height() / 2, end = box.left() + box.width();
    // Relies on these three styles having consecutive numbers. Their line starts at 22, to the
    // right of the column, which is 20 wide.
    if (menubkstyle >= style_bkwhite && menubkstyle <= style_bkgray_xp)
        return on.line({box.left() + 22, y}, {end, y}, host::rgb(172, 168, 153));
    // A dark line with a white one right below it looks like a groove.
    on.line({box.left(), y}, {end - 1, y}, host::rgb(128, 128, 128));
    on.line({box.left(), y + 1}, {end - 1, y + 1}, host::white);
}

void nvo_supermenu_class::of_drawselectitem(host::canvas& on, const QRect& box, const ust_menuinfo& item) const {
    const bool marked = item.menupt->checked || !item.icon.isEmpty();
    // The styles that fill this part don't draw the mark again, so the fill starts at 23 and
    // leaves the mark's place alone. Without a mark it covers the full left side.
    const auto beside = box.adjusted(marked ? 23 : 0, 0, -1, 0);
    const auto plain = [&](const QRect& rect, host::colour colour, host::colour text) {
        on.fill(rect, colour);
        on.set_textcolor(text);
    };
    const auto gradient = [&](bands bands) { of_fillwithgradient(on, beside, color_start, color_end, bands); };
    // The box may cover the mark, so that is drawn after it, one pixel further up and left than on
    // a normal item.
    const auto framed_box = [&](const QRect& rect, const framed& colours) {
        of_xprect(on, rect, colours);
        draw_mark(on, box, item, 2);
    };
    // Comes before the fill: beside an icon or check mark the raised edge remains, while on an
    // unmarked item the fill covers it.
    if (menustyle >= style_office2k && menustyle <= style_vedgegradient)
        on.edge({box.left() + 1, box.top(), 20, box.height()}, host::canvas::relief::raised);
    switch (menustyle) {
        case style_normal:
            // Fills the whole box, mark included, which is why the mark follows.
            plain(box, color_highlight, color_highlighttext);
            draw_mark(on, box, item, 3);
            break;
        case style_office2k:
            plain(beside, color_highlight, color_highlighttext);
            break;
        case style_style3:
            plain(beside, color_background, host::white);
            break;
        case style_gradient:
            gradient(bands::rightward);
            break;
        case style_vgradient:
            gradient(bands::downward);
            break;
        case style_vheadergradient:
            gradient(bands::upper_half);
            break;
        case style_vedgegradient:
            gradient(bands::from_both_edges);
            break;
        case style_officexp:
            framed_box(box, violet);
            break;
        case style_officexp2:
            framed_box(box, orange);
            break;
        case style_terminal_xp:
            framed_box(box, {0, host::rgb(192, 192, 192)});
            break;
        case style_color_infobk:
            framed_box(box.adjusted(22, 1, -2, -1), {0, color_infobk});
            break;
        default:
            break;
    }
    // Must stay last, since it uses the text colour set above. An unknown style gets its texts
    // without any highlight.
    draw_texts(on, box, item, look::selected);
}

void nvo_supermenu_class::draw_texts(host::canvas& on, const QRect& box, const ust_menuinfo& item, look look) const {
    const auto room = box.adjusted(24, 4, 0, 0);
    of_drawtext(on, (menubkstyle == style_bkwhite ? " " : "") + caption(item), room, host::canvas::left, look);
    // The gradient runs to the right, so the caption lies on its first colour and the key near its
    // last. The colour therefore changes between the two texts.
    if (look == look::selected && menustyle == style_gradient)
        on.set_textcolor(readable_on(color_end));
    // The key is aligned to the right, 12 short of the edge: in a box 200 wide it ends at 188.
    of_drawtext(on, item.shortcutkey, room.adjusted(0, 0, -12, 0), host::canvas::right, look);
}

/// The check mark, else the icon.
void nvo_supermenu_class::draw_mark(host::canvas& on, const QRect& box, const ust_menuinfo& item, int margin) {
    if (item.menupt->checked)
        of_drawchecked(on, box);
    else
        draw_icon(on, item, box.topLeft() + QPoint{margin, margin}, 16);
}

void nvo_supermenu_class::of_drawchecked(host::canvas& on, const QRect& box) {
    on.box({box.left() + 6, box.top() + 7, 10, 9}, host::white, color_activecaption, 2);
    // Inset by 2 on each side: 10 by 9 leaves 6 by 5.
    on.fill({box.left() + 8, box.top() + 9, 6, 5}, color_activecaption);
}
