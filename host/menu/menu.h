#pragma once

#include <QRect>
#include <vector>

#include "host/object/event.h"
#include "host/style/colour.h"

namespace host {

class canvas;
class control;
class window;

/// An item of a menu, with its own items: a tree without a bar. Items are members of the item or menu that holds them,
/// in order. "-" is a separator.
class menu_item : public object {
public:
    menu_item() = default;
    explicit menu_item(menu_item& parent, const QString& text = {});

    QString name;  ///< under which stored rights know the item
    QString text, tag, microhelp;
    bool visible = true, enabled = true, checked = false;
    QString toolbarpicture, toolbartext;
    int toolbarspace = 0, toolbarorder = 0;
    long painter_number = 0;  ///< under which a `menu_painter` knows the item

    /// Items count from 1.
    menu_item& item(int index) const;
    int item_count() const { return static_cast<int>(items_.size()); }
    const std::vector<menu_item*>& items() const { return items_; }

    event<> clicked{*this, "clicked"};

private:
    std::vector<menu_item*> items_;
};

struct drawn_item {
    const menu_item& item;
    QRect box;  ///< in the whole pop-up, whose first item has top 0
    int state;  ///< 0, or 1 for the selected one
};

/// Draws the items of menus in place of Qt, separators too. The whole pop-up may be painted on: what lies outside the
/// item's box stays as well. An item is drawn when the menu opens and when its state changes, the selected one last,
/// over its plain picture. Texts have the colour of menus at first.
struct menu_painter {
    virtual ~menu_painter() = default;
    /// In pixels; with an invalid size Qt measures and draws the item.
    virtual QSize measure(const menu_item& item) = 0;
    virtual void draw(canvas& on, const drawn_item& drawn) = 0;
};

/// Shows the items at a place in units relative to the control or window. Returns after the chosen item's clicked
/// event.
void pop_menu(menu_item& menu, const control& at, int x, int y, menu_painter* painter = nullptr);
void pop_menu(menu_item& menu, const window& at, int x, int y, menu_painter* painter = nullptr);

}  // namespace host
