#pragma once

#include <QString>

#include "host/window/control.h"

namespace host {

/// Items that open and close, known by handles 1, 2, 3 … in the order in which they were inserted.
class tree_view : public control {
public:
    /// A copy of what an item shows; written back as a whole with set_item.
    struct item {
        QString label;
        QString data;
        int pictureindex = 0;  ///< from 1; 0 = none
        int selectedpictureindex = 0;
        int statepictureindex = 0;
        int level = 0;  ///< from 1; read only
        bool children = false, expanded = false, bold = false;
        long itemhandle = 0;
    };
    enum class relation { root = 0, next = 1, previous = 2, parent = 3, first_child = 4, current = 9 };
    enum hit { nowhere = 1, on_picture = 2, on_label = 4, on_indent = 8, beside = 32, on_state_picture = 64 };

    /// Without `buttons`, the small arrows, branches open by a double click and by the keys.
    tree_view(container& parent, const design& placed, bool buttons = true);
    ~tree_view() override;

    /// Inserts an item under `parent`, 0 = at the top, and returns its handle.
    long insert_item_last(long parent, const QString& label, int pictureindex = 0);
    long insert_item_last(long parent, const item& made);
    bool get_item(long handle, item& into) const;
    bool set_item(long handle, const item& from);
    bool delete_item(long handle);
    /// -1 when there is none.
    long find_item(relation relation, long handle) const;
    /// Also opens the branches above the item. False when selectionchanging refuses.
    bool select_item(long handle);
    bool set_expanded(long handle, bool on);

    int add_picture(const QString& name);  ///< returns its number, from 1
    int add_state_picture(const QString& name);

    /// What lies at a place in pixels of the control; `handle` gets the item or 0.
    int hit_test(int x, int y, long& handle) const;

    event<long> clicked{*this, "clicked"};  ///< 0 for a miss
    event<long> doubleclicked{*this, "doubleclicked"};
    event<long> rightclicked{*this, "rightclicked"};
    event<long, long> selectionchanging{*this, "selectionchanging"};  ///< old, new; 1 refuses
    event<long, long> selectionchanged{*this, "selectionchanged"};
    event<long> itemexpanding{*this, "itemexpanding"};
    event<long> itemexpanded{*this, "itemexpanded"};

private:
    class tree;
    class painter;
    tree& shown() const;
    /// Whether selectionchanging lets the selection go there.
    bool may_select(long handle);
};

}  // namespace host
