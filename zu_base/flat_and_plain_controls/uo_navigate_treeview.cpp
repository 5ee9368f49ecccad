#include "zu_base/flat_and_plain_controls/uo_navigate_treeview.h"

using relation = host::tree_view::relation;

uo_navigate_treeview::uo_navigate_treeview(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 882, .height = 1608, .backcolor = host::button_face}.with(placed)} {
    resize.extend([this] { of_resize(); });
    constructor.extend([this] { of_resize(); });
    tv_navigate.selectionchanged.extend([this](long, long newhandle) {
        host::tree_view::item chosen;
        if (tv_navigate.get_item(newhandle, chosen))
            itemclicked(chosen.data, chosen.label);
    });
}

void uo_navigate_treeview::of_resize() {
    for (auto* line : {&ln_1, &ln_2, &ln_3, &ln_4})
        line->set_ends(line->beginx(), line->beginy(), width() - 20, line->endy());
    tv_navigate.set_size(width() - 10, height() - tv_navigate.y());
}

long uo_navigate_treeview::add(long parent, const QString& name, const QString& text, const QString& picture) {
    return tv_navigate.insert_item_last(
        parent, {.label = text, .data = name, .pictureindex = tv_navigate.add_picture(picture)});
}

long uo_navigate_treeview::parent_named(long parent, const QString& name) {
    host::tree_view::item seen;
    for (long handle = tv_navigate.find_item(parent == 0 ? relation::root : relation::first_child, parent); handle > 0;
         handle = tv_navigate.find_item(relation::next, handle))
        if (tv_navigate.get_item(handle, seen) && seen.data == name)
            return handle;
    return add(parent, name, name, defaultpicture);
}

long uo_navigate_treeview::of_additem(const QString& as_name, const QString& as_text, const QString& as_picture) {
    return add(0, as_name, as_text, as_picture);
}

long uo_navigate_treeview::of_additem(const QString& as_parent, const QString& as_name, const QString& as_text,
                                      const QString& as_picture) {
    return add(parent_named(0, as_parent), as_name, as_text, as_picture);
}

void uo_navigate_treeview::of_additem(const QString& as_parent, const QString& as_parent2, const QString& as_name,
                                      const QString& as_text, const QString& as_picture) {
    add(parent_named(parent_named(0, as_parent), as_parent2), as_name, as_text, as_picture);
}

void uo_navigate_treeview::of_expand() {
    expand(tv_navigate.find_item(relation::root, 0));
}

void uo_navigate_treeview::expand(long handle) {
    if (handle <= 0)
        return;
    tv_navigate.set_expanded(handle, true);
    for (long child = tv_navigate.find_item(relation::first_child, handle); child > 0;
         child = tv_navigate.find_item(relation::next, child))
        expand(child);
}
