#pragma once

#include "host/window/controls.h"

namespace host {

class tab_page;

/// Pages with labels on top or along the left edge. selectionchanged runs to its end inside the selection, never when
/// the page stays, and once for the first page when all controls of the window exist.
class tab : public control {
public:
    tab(container& parent, const design& placed);

    int selectedtab() const;
    void select_tab(int index);
    const std::vector<tab_page*>& pages() const { return pages_; }

    event<int, int> selectionchanged{*this, "selectionchanged"};

private:
    friend class tab_page;
    std::vector<tab_page*> pages_;
};

/// A page is a member of its tab and holds its controls. Its text is the label.
class tab_page : public user_object {
public:
    tab_page(tab& parent, const design& placed);
};

}  // namespace host
