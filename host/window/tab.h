#pragma once

#include "host/window/controls.h"

namespace host {

class tab_page;

struct tab_design {
    int selectedtab = 1;
    bool boldselectedtext = false, tabs_on_left = false;
};

/// Pages with labels on top or along the left edge. selectionchanged runs to its end inside the selection, never when
/// the page stays, and once for the first page when all controls of the window exist.
class tab : public control, public container {
public:
    tab(container& parent, const design& placed, const tab_design& own = {});

    /// From 1. Hidden pages keep their number.
    int selectedtab() const { return selected_; }
    void select_tab(int index);
    void select_tab(const tab_page& page);
    const std::vector<tab_page*>& pages() const { return pages_; }
    tab_page* selected_page() const;

    QWidget* surface() const override { return widget(); }
    window& holding_window() override { return holder(); }

    event<int, int> selectionchanged{*this, "selectionchanged"};  ///< old, new

protected:
    void arrange() override;
    void restyle() override;

private:
    friend class tab_page;
    class strip;
    void fit_pages();

    std::vector<tab_page*> pages_;
    int selected_;
    bool on_left_, bold_selected_;
};

/// A page is a member of its tab and holds its controls. Its text is the label.
class tab_page : public user_object {
public:
    tab_page(tab& parent, const design& placed, colour tabtextcolor = window_text);
    ~tab_page() override;

protected:
    void reveal() override;
    void retext() override;

private:
    friend class tab;
    tab& tab_;
    colour tabtextcolor_;
};

}  // namespace host
