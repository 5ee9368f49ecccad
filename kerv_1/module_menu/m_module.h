#pragma once

#include <deque>

#include "host/menu/menu.h"

/// Everything the program offers, as modules with their items. It is never shown as a menu: the home sheet lists the
/// visible ones, the rights window all of them, each from a tree of its own.
class m_module : public host::menu_item {
public:
    m_module();

private:
    /// An item as the tables of the modules give it.
    struct entry {
        const char *name, *text;
        const char *tag = "", *microhelp = "";
        std::function<void(const host::menu_item&)> clicked;
        bool visible = true;
    };

    void add_module(const char* name, const char* text, bool visible, std::initializer_list<entry> items);
    menu_item& make(menu_item& in, const entry& values);

    std::deque<menu_item> items_;
};
