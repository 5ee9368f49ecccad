#pragma once

#include "host/window/controls.h"

namespace host {

class tab_page;

struct tab_design {
    int selectedtab = 1;
    bool boldselectedtext = false;
    tab_side tabposition = tab_side::top;
    // Only for scripts that draw the labels themselves.
    bool perpendiculartext = false;  ///< they read up or down
    bool multiline = false;          ///< they go on in further rows, where the pages leave room for them
};

/// Pages with labels along one edge. All have the margins of the first one that is designed with a place, and follow
/// the size of the tab. selectionchanged runs before `select_tab` returns, only when the page has changed, and once for
/// the first page when all controls of the window exist.
class tab : public control, public container {
public:
    tab(container& parent, const design& placed, const tab_design& own = {});

    /// From 1. Hidden pages keep their number.
    int selectedtab() const { return selected_; }
    void select_tab(int index);
    void select_tab(const tab_page& page);
    /// Does what a click on a label does: selects the page and gives the tab the focus, unless selectionchanging
    /// refuses.
    void press_label(int index);
    const std::vector<tab_page*>& pages() const { return pages_; }
    tab_page* selected_page() const;
    bool boldselectedtext() const { return bold_selected_; }
    bool perpendiculartext() const { return perpendicular_; }
    bool multiline() const { return multiline_; }
    tab_side tabposition() const { return side_; }
    void set_tabposition(tab_side side);

    QWidget* surface() const override { return widget(); }
    window& holding_window() override { return holder(); }

    event<int, int> selectionchanging{*this, "selectionchanging"};  ///< old, new; 1 keeps the page
    event<int, int> selectionchanged{*this, "selectionchanged"};    ///< old, new
    event<int> clicked{*this, "clicked"};                           ///< a label, 0 = beside them
    event<int> doubleclicked{*this, "doubleclicked"};

protected:
    void arrange() override;
    void restyle() override;

private:
    friend class tab_page;
    class strip;
    void fit_pages();

    std::vector<tab_page*> pages_;
    int selected_;
    bool bold_selected_, perpendicular_, multiline_;
    tab_side side_;
    std::optional<QMargins> designed_;  ///< around the pages, in units
};

struct page_design {
    colour tabtextcolor = window_text, tabbackcolor = button_face;
    QString picturename = "";  ///< beside the label
};

/// A page is a member of its tab and holds its controls. Its text is the label.
class tab_page : public user_object {
public:
    tab_page(tab& parent, const design& placed, const page_design& own = {});
    ~tab_page() override;
    const QString& picturename() const { return picturename_; }
    colour tabtextcolor() const { return tabtextcolor_; }
    colour tabbackcolor() const { return tabbackcolor_; }

protected:
    void update_visibility() override;
    void retext() override;

private:
    friend class tab;
    tab& tab_;
    colour tabtextcolor_, tabbackcolor_;
    QString picturename_;
};

}  // namespace host
