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
    /// How a drawn menu looks; the plain ones only keep it.
    struct look {
        colour menutextcolor = 134217735, menubackcolor = 134217732, menuhighlightcolor = 134217741;
        int textsize = 8, weight = 400;
        QString facename = "Tahoma";
        colour titlebackcolor = 134217730, bitmapbackcolor = rgb(192, 192, 192);
        bool menubitmaps = true, titlegradient = true;
        colour toolbartextcolor = 134217746, toolbarbackcolor = button_face, toolbarhighlightcolor = 134217741;
        bool toolbargradient = true, bitmapgradient = true;
    };

    menu_item() = default;
    explicit menu_item(menu_item& parent, const QString& text = {});

    QString name;  ///< under which stored rights know the item
    QString text, tag, microhelp;
    bool visible = true, enabled = true, checked = false;
    QString toolbarpicture, toolbartext;
    menu_item::look look;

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
