/*
 * Shows a tree of menu_items as a pop-up. Each time, fill copies the visible items into a new
 * QMenu, whose actions point back to them; pop waits for the choice and then runs the clicked
 * event of the chosen item. Changes to items while the menu is open don't reach it.
 */
#include "host/menu/menu.h"

#include <QMenu>
#include <memory>

#include "host/menu/drawn_menu.h"
#include "host/object/script_error.h"
#include "host/style/units.h"
#include "host/window/control.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

void fill(QMenu& shown, const menu_item& from, menu_painter* painter) {
    for (auto* item : from.items()) {
        if (!item->visible)
            continue;
        const bool plain = item->items().empty();
        // A submenu belongs to the menu above it, so deleting the outermost one frees them all.
        auto* action = plain ? shown.addAction(item->text) : shown.addMenu(make_menu(painter, &shown));
        const bool separator = item->text == "-";
        action->setText(separator ? "" : item->text);
        action->setSeparator(separator);
        action->setEnabled(item->enabled);
        // Qt's tick is only a copy: choosing the item doesn't change its checked.
        action->setCheckable(item->checked);
        action->setChecked(item->checked);
        action->setData(QVariant::fromValue(static_cast<void*>(item)));
        if (!plain)
            fill(*action->menu(), *item, painter);
    }
}

void pop(menu_item& menu, const QWidget& at, int x, int y, menu_painter* painter) {
    // Declared first and so ended last: while it lasts, free_closed deletes nothing, even from the
    // event loop of exec.
    const event_scope running;
    const std::unique_ptr<QMenu> shown{make_menu(painter)};
    fill(*shown, menu, painter);
    if (shown->isEmpty())
        return;
    // Other events run during exec and may destroy the menu. Its items are members of it, so the
    // pointers in the actions are good only while it lives.
    const ref<menu_item> alive{menu};
    const auto* chosen = shown->exec(at.mapToGlobal(QPoint{x_to_pixels(x), y_to_pixels(y)}));
    open_windows::raise_answered();
    // Null when the user closed the menu without a choice.
    if (chosen && alive)
        static_cast<menu_item*>(chosen->data().value<void*>())->clicked();
}

}  // namespace

menu_item::menu_item(menu_item& parent, const QString& text) : text{text} {
    // The parent keeps a plain pointer; the order of construction is the order on screen and of
    // item().
    parent.items_.push_back(this);
}

menu_item& menu_item::item(int index) const {
    // Checked while still signed: of 3 items, 0, -1 and 4 all throw.
    if (index < 1 || index > item_count())
        throw script_error{script_error::array_index, QString{"菜单没有第 %1 项"}.arg(index)};
    return *items_[static_cast<std::size_t>(index) - 1];
}

void pop_menu(menu_item& menu, const control& at, int x, int y, menu_painter* painter) {
    pop(menu, *at.widget(), x, y, painter);
}

void pop_menu(menu_item& menu, const window& at, int x, int y, menu_painter* painter) {
    pop(menu, *at.widget(), x, y, painter);
}

}  // namespace host
