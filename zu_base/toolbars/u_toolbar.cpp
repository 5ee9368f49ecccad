/*
 * Fills a bar with buttons from the menu of the window that holds it. Construction ends in
 * of_readfrommenu, which collects the items through add, sorts them and calls lay_out. The buttons
 * keep references to their items and look up the state there when drawn, so the setters change the
 * item's own flag and lay the row out again.
 */
#include "zu_base/toolbars/u_toolbar.h"

#include <algorithm>

#include "host/window/window.h"
#include "zu_base/win_utilities/mno_public_function.h"

u_toolbar::u_toolbar(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 5463, .height = 188, .backcolor = host::button_face}.with(placed)} {
    set_face([this](host::canvas& on) {
        on.fill(on.area(), backcolor());
        draw_lines(on, {{5, 20, 5, 172, host::white},
                        {14, 28, 14, 172, tool_look::grey},
                        {23, 20, 23, 172, host::white},
                        {32, 28, 32, 172, tool_look::grey}});
    });
    constructor.extend([this] { of_readfrommenu(); });
}

void u_toolbar::of_readfrommenu() {
    const auto& menu = holder().menuid;
    // Only an empty bar is filled. With buttons present the call just lays them out, so items that
    // join the menu later get none.
    const bool first = tools_.empty();
    if (menu && first)
        add(*menu);
    if (!menu || tools_.empty())
        return hide();
    if (first) {
        // Stable, so items of equal toolbarorder keep the order in which add met them in the menu.
        // It must precede lay_out, which places the tools in the order of this vector.
        std::ranges::stable_sort(tools_, {}, [](const tool& one) { return one.button->imenu->toolbarorder; });
        set_height(tools_.front().button->height() + host::y_to_units(5));
        show();
        // Puts the bar beneath its sibling widgets, so it covers none of them.
        widget()->lower();
    }
    lay_out();
}

void u_toolbar::add(host::menu_item& item) {
    if (!item.toolbarpicture.isEmpty()) {
        tool made;
        if (item.toolbarspace > 0)
            made.gap = open_user_object<u_space>(0, 0);
        auto& button = open_user_object<u_toolbutton>(0, 0);
        const auto& texts = item.toolbartext;
        button.set_text(texts.section(',', 0, 0));
        button.imenu = item;
        // "Save,Write to disk" gives the caption "Save" and the tip "Write to disk". Commas after
        // the first stay in the tip.
        tips_.addtool(button, texts.contains(',') ? texts.section(',', 1) : texts, 0);
        made.button = button;
        tools_.push_back(made);
    }
    // Outside the test above, so an item without a picture still has its submenu searched.
    for (auto* next : item.items()) add(*next);
}

void u_toolbar::lay_out() {
    int x = host::x_to_units(8);
    const int y = host::y_to_units(2);
    for (const auto& [button, gap] : tools_) {
        const bool shown = button->imenu->visible && !button->imenu->toolbarpicture.isEmpty();
        if (gap) {
            gap->set_visible(shown);
            gap->move_to(x, y);
            // A hidden tool adds nothing to x, so the next one moves up into its place.
            x += shown ? gap->width() : 0;
        }
        button->set_visible(shown);
        button->move_to(x, y);
        x += shown ? button->width() : 0;
        button->redraw();
    }
}

void u_toolbar::set(bool& state, bool on) {
    // `state` refers to the item's own field, which stays unchanged while the bar is empty.
    if (tools_.empty() || state == on)
        return;
    state = on;
    lay_out();
}

void u_toolbar::of_menusetchecked(host::menu_item& item, bool on) {
    set(item.checked, on);
}

void u_toolbar::of_menusetenabled(host::menu_item& item, bool on) {
    set(item.enabled, on);
}

void u_toolbar::of_menusetvisible(host::menu_item& item, bool on) {
    set(item.visible, on);
}

host::ref<u_toolbutton> u_toolbar::of_getbuttonover() const {
    const auto found = std::ranges::find_if(tools_, [](const tool& one) { return one.button->under_mouse(); });
    return found == tools_.end() ? host::ref<u_toolbutton>{} : found->button;
}

void u_toolbar::of_clearbutton() {
    for (const auto& one : tools_) one.button->rest();
}

long u_toolbar::pf_lastpos(const QString& as_string, const QString& as_value) {
    return mno_public_function{}.uf_string_rightpos(as_string, as_value, 0, false);
}
