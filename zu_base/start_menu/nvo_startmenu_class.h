#pragma once

#include "zu_base/owner_drawn_menu/menu_engine.h"

/// Draws a menu as a start menu: large icons beside a banner in the first pop-up, small ones below it.
class nvo_startmenu_class : public menu_engine {
public:
    /// Gradients begin with a colour on which pictures can be seen.
    nvo_startmenu_class() { color_start = color_highlight; }

    static constexpr int style_normal = 1, style_gradient = 2, style_vgradient = 3, vheadergradient = 4,
                         vedgegradient = 5, style_officexp = 6, style_officexp2 = 7;
    int menustyle = style_normal;

private:
    QSize of_measureitem(const ust_menuinfo& item) const override;
    void of_drawitem(host::canvas& on, const QRect& box, bool selected, const ust_menuinfo& item) const override;
    static void draw_banner(host::canvas& on);
    void draw_selection(host::canvas& on, const QRect& box) const;
};
