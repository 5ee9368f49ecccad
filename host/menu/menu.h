#pragma once

#include <vector>

#include "host/object/event.h"
#include "host/window/colour.h"

namespace host {

class control;
class window;

/// An item of a menu, with its own items: a tree without a bar. Items are members of the item or menu that holds them,
/// in order. "-" is a separator.
class menu_item : public object {
public:
    /// Properties that drawn menus read; the plain ones only keep them.
    struct style {
        long values[15] = {};
    };

    menu_item() = default;
    explicit menu_item(menu_item& parent, const QString& text = {});

    QString text, tag, microhelp;
    bool visible = true, enabled = true, checked = false;
    QString toolbarpicture, toolbartext;

    /// From 1, as scripts count.
    menu_item& item(int index) const;
    int item_count() const { return static_cast<int>(items_.size()); }
    const std::vector<menu_item*>& items() const { return items_; }

    event<> clicked{*this, "clicked"};

private:
    std::vector<menu_item*> items_;
};

/// Shows the items at a place in units relative to the control or window and returns after the chosen one's clicked
/// event.
void pop_menu(menu_item& menu, const control& at, int x, int y);
void pop_menu(menu_item& menu, const window& at, int x, int y);

}  // namespace host
