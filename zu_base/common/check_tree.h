#pragma once

#include "host/value/value.h"
#include "host/window/tree_view.h"

/// A tree whose items can be ticked: a click on the mark in front of an item ticks or clears it, and leaves the
/// selection where it is. The mark is the item's state picture: 1 and 2 are a cleared and a ticked box, 3 and 4 the
/// same of items of which only one can be chosen; other items have no mark.
class check_tree : public host::tree_view {
public:
    check_tree(host::container& parent, const host::design& placed, const char* picture,
               std::initializer_list<const char*> marks);

    bool of_isselected(long al_handle) const;
    /// Returns 1 when the mark has changed. Where only one item can be chosen, choosing another one is the only way to
    /// clear it.
    int of_selectitem(long al_handle, bool ab_switch);

    // Tick or clear the items right below one, or all at the top level. Return 0 when the tree is empty.
    int of_selectall(long al_root);
    int of_selectall();
    int of_deselectall(long al_root);
    int of_deselectall();
    // Adds the handles, labels or data of the ticked items to the list.
    template <class List>
    int of_getselecteditems(long al_root, List& as_items) const {
        return below(al_root, [&](long handle) { collect(handle, as_items); });
    }
    template <class List>
    int of_getselecteditems(List& as_items) const {
        return below_all([&](long handle) { collect(handle, as_items); });
    }

    bool ib_stateclick = false;  ///< during a click on the mark of an item

private:
    int below(long root, const std::function<void(long)>& work) const;
    int below_all(const std::function<void(long)>& work) const;
    void collect(long handle, std::vector<long>& handles) const;
    void collect(long handle, std::vector<QString>& labels) const;
    void collect(long handle, std::vector<host::value>& data) const;
    int mark(long handle) const;
    void set_mark(long handle, int mark);
};
