#include "host/menu/menu.h"

#include <QMenu>

#include "host/object/script_error.h"
#include "host/window/control.h"
#include "host/window/units.h"
#include "host/window/window.h"

namespace host {
namespace {

void fill(QMenu& shown, const menu_item& from) {
    for (auto* item : from.items()) {
        if (!item->visible)
            continue;
        if (item->text == "-") {
            shown.addSeparator();
            continue;
        }
        auto* action = item->items().empty() ? shown.addAction(item->text) : shown.addMenu(item->text)->menuAction();
        if (action->menu())
            fill(*action->menu(), *item);
        action->setEnabled(item->enabled);
        action->setCheckable(item->checked);
        action->setChecked(item->checked);
        action->setData(QVariant::fromValue(static_cast<void*>(item)));
    }
}

void pop(menu_item& menu, const QWidget& at, int x, int y) {
    const event_scope running;
    QMenu shown;
    fill(shown, menu);
    if (shown.isEmpty())
        return;
    const ref<menu_item> alive{menu};
    const auto* chosen = shown.exec(at.mapToGlobal(QPoint{x_to_pixels(x), y_to_pixels(y)}));
    if (chosen && alive)
        static_cast<menu_item*>(chosen->data().value<void*>())->clicked();
}

}  // namespace

menu_item::menu_item(menu_item& parent, const QString& text) : text{text} {
    parent.items_.push_back(this);
}

menu_item& menu_item::item(int index) const {
    if (index < 1 || index > item_count())
        throw script_error{script_error::array_index, QString{"菜单没有第 %1 项"}.arg(index)};
    return *items_[static_cast<std::size_t>(index) - 1];
}

void pop_menu(menu_item& menu, const control& at, int x, int y) {
    pop(menu, *at.widget(), x, y);
}

void pop_menu(menu_item& menu, const window& at, int x, int y) {
    pop(menu, *at.widget(), x, y);
}

}  // namespace host
