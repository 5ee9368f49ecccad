/*
 * Keeps a list of menu items and answers a pop-up's requests to measure and draw from it.
 * Registering walks down the menu tree, appends a record for an item not yet known and writes its
 * place, counted from 1, into the item's painter_number. Measuring and drawing go back from that
 * number to the record and pass it to the derived class, so an item has to be registered before it
 * is shown. Records are never removed or reordered here, which keeps the numbers valid. The
 * remaining functions are drawing helpers for derived painters.
 */
#include "zu_base/owner_drawn_menu/menu_engine.h"

#include <QFontMetrics>
#include <algorithm>

#include "host/style/font.h"
#include "host/system/pictures.h"
#include "zu_base/colours_and_effects/f_gradientwindow.h"

namespace {

/// Empty for a name without an ending, and for a picture that can't be found.
QString usable_picture(const QString& name) {
    // The part may stand anywhere in the name and in any case, so "Save.ICO" passes.
    const auto has = [&](const char* part) { return name.contains(QLatin1String{part}, Qt::CaseInsensitive); };
    return (has(".ico") || has(".bmp") || has("!")) && !host::picture_size(name).isEmpty() ? name : QString{};
}

/// The place, from 1, of the first item that is still open and fits.
template <class Items, class Fits>
int place_of(const Items& items, Fits fits) {
    // The test of menupt comes first, because the fits of the callers may dereference it. Of
    // several matches the first registered wins.
    const auto found =
        std::find_if(items.begin(), items.end(), [&](const auto& item) { return item.menupt && fits(item); });
    return found == items.end() ? 0 : static_cast<int>(found - items.begin()) + 1;
}

}  // namespace

void menu_engine::of_registermenu(host::menu_item& am_menu, int ai_level) {
    for (auto* item : am_menu.items()) {
        // Done before the test for visibility, so a hidden separator is disabled too. Painters can
        // then tell separators apart within their branch for disabled items.
        if (item->text == "-")
            item->enabled = false;
        // This skips the whole branch below a hidden item; once shown, it needs another
        // registration.
        if (!item->visible)
            continue;
        // Without this test a repeated call would append a second record. The items below are
        // visited either way, so new ones under a known item are still found.
        if (!known(*item))
            item->painter_number = of_add(*item, ai_level);
        of_registermenu(*item, ai_level + 1);
    }
}

int menu_engine::of_add(host::menu_item& am_menu, int ai_level) {
    // "Save\tCtrl+S" is split into "Save" and "Ctrl+S"; without a tab the key stays empty. These
    // are copies, which don't follow later changes of the item's text.
    ist_menuinfo.push_back({am_menu, am_menu.text.section('\t', 0, 0), am_menu.text.section('\t', 1),
                            usable_picture(am_menu.toolbarpicture), ai_level});
    return static_cast<int>(ist_menuinfo.size());
}

int menu_engine::of_find_byid(long al_itemid) const {
    return al_itemid > 0 && al_itemid <= static_cast<long>(ist_menuinfo.size()) ? static_cast<int>(al_itemid) : 0;
}

int menu_engine::of_find_byname(const QString& as_itemname) const {
    const auto name = as_itemname.section('\t', 0, 0).trimmed();
    return place_of(ist_menuinfo, [&](const auto& item) { return item.itemname.trimmed() == name; });
}

int menu_engine::of_find_bymenuid(const QString& as_itemname) const {
    return place_of(ist_menuinfo, [&](const auto& item) { return item.menupt->name == as_itemname; });
}

void menu_engine::of_setmenuicon(const QString& as_type, const QString& as_itemname, const QString& as_icon) {
    const auto type = as_type.toUpper();
    const int place = type == "BYID" || type == "ID" ? of_find_bymenuid(as_itemname) : of_find_byname(as_itemname);
    if (place == 0)
        return;
    // An unusable name leaves the icon empty, so a later call can still set one.
    if (auto& icon = ist_menuinfo[static_cast<std::size_t>(place) - 1].icon; icon.isEmpty())
        icon = usable_picture(as_icon);
}

void menu_engine::of_color2rgb(long lg_color, int& r, int& g, int& b) {
    f_long2rgb(lg_color, r, g, b);
}

/// What this painter knows of an item, or nullptr: the item may have its number from another painter.
const menu_engine::ust_menuinfo* menu_engine::known(const host::menu_item& item) const {
    const int place = of_find_byid(item.painter_number);
    if (place == 0)
        return nullptr;
    const auto& found = ist_menuinfo[static_cast<std::size_t>(place) - 1];
    // Comparing addresses is what proves the match: number 3 from another painter would also be in
    // range here, but the third record belongs to another item.
    return found.menupt.get() == &item ? &found : nullptr;
}

QSize menu_engine::measure(const host::menu_item& item) {
    const auto* found = known(item);
    return found ? of_measureitem(*found) : QSize{};
}

void menu_engine::draw(host::canvas& on, const host::drawn_item& drawn) {
    if (const auto* found = known(drawn.item))
        of_drawitem(on, drawn.box, drawn.state == 1, *found);
}

QFont menu_engine::large_font() {
    return host::font(12, 700);
}

int menu_engine::text_width(const ust_menuinfo& item) {
    // Starts from the current text. If that has no tab, the key stored at registration is added,
    // and a blank left by an empty key is trimmed off again.
    auto text = item.menupt->text.trimmed();
    if (!text.contains('\t'))
        text += '\t' + item.shortcutkey;
    return QFontMetrics{large_font()}.horizontalAdvance(text.replace('\t', ' ').trimmed());
}

QString menu_engine::caption(const ust_menuinfo& item) {
    return item.menupt->text.section('\t', 0, 0);
}

void menu_engine::of_drawtext(host::canvas& on, const QString& as_text, const QRect& box, unsigned layout, look look) {
    if (look == look::disabled)
        return on.engraved_text(as_text, box, layout);
    // For a selected text the caller must have set the colour before, as of_fillwithgradient does
    // at its end.
    if (look == look::enabled)
        on.set_textcolor(color_menutext);
    on.text(as_text, box, layout);
}

void menu_engine::draw_icon(host::canvas& on, const ust_menuinfo& item, QPoint at, int size, bool enabled) {
    on.picture(host::load_without_ground(item.icon, {size, size}), at, enabled);
}

host::colour menu_engine::readable_on(host::colour ground) {
    // System colours have to be resolved before their brightness can be taken. For example, (185,
    // 185, 215) has a grey value of 189 and gets the menu's text colour, while (80, 80, 165) has
    // 93 and gets white.
    return qGray(host::resolve(ground).rgb()) > 150 ? color_menutext : host::white;
}

void menu_engine::of_fillwithgradient(host::canvas& on, const QRect& rect, host::colour colorfrom, host::colour colorto,
                                      bands bands) {
    const bool down = bands != bands::rightward, whole = bands == bands::downward;
    const int count = !down ? 29 : whole ? 19 : 10;
    const int width = (!down ? rect.width() : whole ? rect.height() : rect.height() / 2) / count;
    const auto from = host::resolve(colorfrom), to = host::resolve(colorto);
    for (int band = 1; band <= count; ++band) {
        // The step is a whole number: from 0 to 255 in 29 bands it is 8, so the shades run from 8
        // to 232. A channel whose ends differ by less than the count doesn't change at all.
        const auto shade = [&](int first, int last) { return first + band * ((last - first) / count); };
        // Each band fills all that is left, and the next one lies on it.
        const int start = (band - 1) * width;
        // With from_both_edges the bottom moves up as well, so the bands nest towards the middle:
        // at a height of 22 the tenth starts 9 down and leaves 4 rows. With upper_half the last
        // shade goes on to the bottom.
        on.fill(rect.adjusted(down ? 0 : start, down ? start : 0, 0, bands == bands::from_both_edges ? -start : 0),
                host::rgb(shade(from.red(), to.red()), shade(from.green(), to.green()), shade(from.blue(), to.blue())));
    }
    on.set_textcolor(readable_on(down ? colorto : colorfrom));
}
