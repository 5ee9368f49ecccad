/*
 * Turns the drop-down lists of a menu into a row of buttons and gaps. of_readmenu hands each item
 * to add, which makes and fills the button, and lay_out then places the row and fits the bar
 * around it. row_ holds buttons and gaps in menu order for placing; iuo_buttons holds the buttons
 * alone, so that numbers count no gaps.
 */
#include "zu_base/toolbars/uo_toolbar.h"

#include "zu_base/common/parent_colour.h"

uo_toolbar::uo_toolbar(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 4091, .height = 200}.with(placed)} {
    set_face([this](host::canvas& on) {
        const int end = height() - 20;
        on.fill(on.area(), backcolor());
        draw_lines(on, {{9, 20, 9, end, host::rgb(232, 232, 230)},
                        {14, 20, 14, end, tool_look::grey},
                        {23, 20, 23, end, host::white},
                        {27, 20, 27, end, tool_look::grey}});
    });
    set_backcolor(parent_colour(*this));
}

void uo_toolbar::of_readmenu(const host::ref<host::menu_item>& menu) {
    if (!menu)
        return hide();
    // Goes two levels down: the entries of the menu, then the items of their lists. Anything
    // deeper gets no button of its own and is reached through its item's submenu.
    for (auto* list : menu->items())
        for (auto* item : list->items()) add(*item);
    lay_out();
}

void uo_toolbar::add(host::menu_item& item) {
    // Comes before the picture test, so an item without a picture can still contribute a gap.
    if (item.toolbarspace > 0)
        row_.emplace_back(open_user_object<uo_toolbar_space>(0, 0));
    if (item.toolbarpicture.isEmpty())
        return;
    auto& button = open_user_object<uo_toolbar_button>(0, 0);
    button.buttontext = item.toolbartext.trimmed();
    button.textalign = textalign;
    button.tooltip = item.microhelp.trimmed();
    button.picture_name = item.toolbarpicture;
    button.picture_size = picture_size;
    button.of_setmenu(item);
    button.of_setbkcolor(backcolor());
    button.of_childmenu(!item.items().empty());
    button.of_enabled(item.enabled);
    // Raised once the fields are set, because its handler measures the button from caption,
    // picture size, alignment and the triangle that of_childmenu shows.
    button.constructor();
    static const QString group = "radiogroup";
    if (item.tag.compare(u"checked", Qt::CaseInsensitive) == 0) {
        button.of_setstyle("Checked");
    } else if (item.tag.startsWith(group, Qt::CaseInsensitive)) {
        button.of_setstyle("RadioButton");
        // "radiogroup2" gives group 2. Without a valid number toInt returns 0, so such buttons
        // share group 0.
        button.of_setgroup(item.tag.sliced(group.size()).toInt());
    }
    // of_checked flips the state and ignores "Normal" buttons, so the style must be set first. A
    // new button is up, and one call puts it down.
    if (item.checked)
        button.of_checked();
    iuo_buttons.emplace_back(button);
    row_.emplace_back(button);
}

void uo_toolbar::lay_out() {
    static constexpr int grip = 40, top = 10;
    buttonheight = 0;
    for (const auto& button : iuo_buttons) buttonheight = std::max(buttonheight, button->height());
    minwidth = grip;
    for (const auto& next : row_) {
        next->move_to(minwidth, top);
        // Doubles as the running x: the first button stands at 40, and if it is 240 wide, the next
        // stands at 283 with an il_space of 3.
        minwidth += next->width() + il_space;
        if (buttonheight > 0 && dynamic_cast<uo_toolbar_space*>(next.get()))
            next->set_height(buttonheight - 10);
    }
    of_setsize();
    of_setposition();
}

void uo_toolbar::of_setenabled(int index, bool on) {
    if (index < 1 || index > static_cast<int>(iuo_buttons.size()))
        return;
    auto& button = *iuo_buttons[index - 1];
    button.of_enabled(on);
    button.of_enabledmenu(on);
}

void uo_toolbar::of_setenabled(host::menu_item& item, bool on) {
    // The exchange stores the new value and yields the old one, so a repeated call ends here
    // without touching the buttons.
    if (std::exchange(item.enabled, on) == on)
        return;
    for (const auto& button : iuo_buttons)
        if (button->of_getmenu().get() == &item)
            button->of_enabled(on);
}

bool uo_toolbar::of_getenabled(int index) const {
    return index >= 1 && index <= static_cast<int>(iuo_buttons.size()) && iuo_buttons[index - 1]->enabled();
}

void uo_toolbar::of_setalign(const QString& align) {
    if (align == textalign)
        return;
    textalign = align == "None" || align == "Right" ? align : "Bottom";
    if (textalign == "None")
        of_hidebottom();
    for (const auto& button : iuo_buttons) button->of_setalign(textalign);
    // The buttons have new sizes by now, so places and bar height must be worked out again.
    lay_out();
}

void uo_toolbar::of_setsize() {
    // The bar grows to fit its buttons but keeps a greater width; of_minwidth is what narrows it.
    set_size(std::max(width(), minwidth), buttonheight + 25);
    if (textalign != "None")
        uo_bottomline.show();
    uo_topline.set_width(width());
    uo_bottomline.set_width(width());
}

void uo_toolbar::of_setposition() {
    // Depends on the height that of_setsize sets, so it has to run after it.
    uo_bottomline.set_y(height() - 10);
}

void uo_toolbar::of_draw() {
    of_setsize();
    of_setposition();
}

void uo_toolbar::of_showbottom() {
    of_draw();
    uo_bottomline.show();
}
