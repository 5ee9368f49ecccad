/*
 * Keeps the ticks of a tree in the state pictures of its items and nowhere else, so `mark` and
 * `set_mark` work on the tree itself. Pressing the button records in `ib_stateclick` whether the
 * mouse is on a mark; the handlers for the selection and the click that follow rely on it.
 * `of_selectitem` holds the rules for changing a mark, and both clicks and the functions for many
 * items go through it. Those functions reach the items through `below` and `below_all`.
 */
#include "zu_base/common/check_tree.h"

#include "host/style/units.h"

// These are the numbers of the state pictures, so the constructor must be given its pictures in
// this order. 0 is an item without a mark.
enum marks { cleared = 1, ticked = 2, not_chosen = 3, chosen = 4 };
using relation = host::tree_view::relation;

check_tree::check_tree(host::container& parent, const host::design& placed, const char* picture,
                       std::initializer_list<const char*> marks)
    : tree_view{
          parent,
          host::design{
              .width = 503, .height = 368, .taborder = 10, .textsize = 10, .borderstyle = host::border_style::lowered}
              .with(placed)} {
    add_picture(picture);
    for (const auto* name : marks) add_state_picture(name);
    // The events report the mouse in units, but `hit_test` expects pixels.
    const auto on_mark = [this](int x, int y) {
        long item = 0;
        return hit_test(host::x_to_pixels(x), host::y_to_pixels(y), item) == on_state_picture;
    };
    ue_lbuttondown.extend([this, on_mark](unsigned long, int x, int y) {
        ib_stateclick = on_mark(x, y);
        // Posted and not done at once: the flag has to outlast this handler, because the events
        // for the selection and the click still need it.
        post([this] { ib_stateclick = false; });
    });
    // A double click would also close the branch.
    ue_lbuttondblclk.extend([on_mark](unsigned long, int x, int y) { return on_mark(x, y) ? 1 : 0; });
    // Refuses the new selection when the click was on a mark. A change to no item, with handle 0,
    // is let through.
    selectionchanging.extend([this](long, long item) { return item > 0 && ib_stateclick ? 1 : 0; });
    clicked.extend([this](long item) { return ib_stateclick ? of_selectitem(item, !of_isselected(item)) : 0; });
}

int check_tree::mark(long handle) const {
    item one;
    return get_item(handle, one) ? one.statepictureindex : 0;
}

void check_tree::set_mark(long handle, int mark) {
    item one;
    // An item that cannot be read, or already has the mark, is not written.
    if (get_item(handle, one) && one.statepictureindex != mark) {
        one.statepictureindex = mark;
        set_item(handle, one);
    }
}

bool check_tree::of_isselected(long al_handle) const {
    const int shown = mark(al_handle);
    return shown == ticked || shown == chosen;
}

int check_tree::of_selectitem(long al_handle, bool ab_switch) {
    const int before = mark(al_handle);
    // Handles ordinary boxes: ticking needs a cleared box, and clearing needs a ticked one.
    if (before == (ab_switch ? cleared : ticked)) {
        set_mark(al_handle, ab_switch ? ticked : cleared);
        return 1;
    }
    // What goes on from here is an item of a group that is to be chosen. Items without a mark,
    // those already as wanted and a chosen item that is to be cleared return 0.
    if (before != not_chosen || !ab_switch)
        return 0;
    // Walks the siblings on both sides, so that one choice remains under the same parent. If the
    // first of three is chosen and the third is picked, the marks go from 4, 3, 3 to 3, 3, 4.
    // Ticked boxes among them stay.
    for (const auto direction : {relation::previous, relation::next})
        for (long other = find_item(direction, al_handle); other > 0; other = find_item(direction, other))
            if (mark(other) == chosen)
                set_mark(other, not_chosen);
    set_mark(al_handle, chosen);
    return 1;
}

// Visits direct children only, not deeper levels. `work` must not remove the item it is given,
// since the next one is found from it.
int check_tree::below(long root, const std::function<void(long)>& work) const {
    if (root > 0)
        for (long one = find_item(relation::first_child, root); one > 0; one = find_item(relation::next, one))
            work(one);
    return 0;
}

// The items at the root are not passed to `work`, only their direct children. The result is 1 as
// soon as there is a root, even one without children.
int check_tree::below_all(const std::function<void(long)>& work) const {
    const long first = find_item(relation::root, 0);
    for (long root = first; root > 0; root = find_item(relation::next, root)) below(root, work);
    return first > 0 ? 1 : 0;
}

// In a group where one item can be chosen, each call moves the choice on, so the last of them ends
// up chosen.
int check_tree::of_selectall(long al_root) {
    return below(al_root, [this](long one) { of_selectitem(one, true); });
}
int check_tree::of_selectall() {
    return below_all([this](long one) { of_selectitem(one, true); });
}
// Clears ticked boxes only; the chosen item of a group stays chosen.
int check_tree::of_deselectall(long al_root) {
    return below(al_root, [this](long one) { of_selectitem(one, false); });
}
int check_tree::of_deselectall() {
    return below_all([this](long one) { of_selectitem(one, false); });
}

void check_tree::collect(long handle, std::vector<long>& handles) const {
    if (of_isselected(handle))
        handles.push_back(handle);
}

void check_tree::collect(long handle, std::vector<QString>& labels) const {
    // `of_isselected` tells only the mark, so the item is read again for its label.
    if (item one; of_isselected(handle) && get_item(handle, one))
        labels.push_back(one.label);
}

void check_tree::collect(long handle, std::vector<host::value>& data) const {
    if (item one; of_isselected(handle) && get_item(handle, one))
        data.push_back(one.data);
}
