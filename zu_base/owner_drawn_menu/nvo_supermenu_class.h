#pragma once

#include "host/window/window.h"
#include "zu_base/owner_drawn_menu/menu_engine.h"

/// Draws the menus of a window: the selected item in one of eleven styles, the others on one of five backgrounds.
class nvo_supermenu_class : public menu_engine {
public:
    static constexpr int style_normal = 1, style_office2k = 2, style_style3 = 3, style_gradient = 4,
                         style_vgradient = 5, style_vheadergradient = 6, style_vedgegradient = 7, style_officexp = 8,
                         style_officexp2 = 9, style_terminal_xp = 10, style_color_infobk = 11;
    int menustyle = style_normal;
    static constexpr int style_bknormal = 0, style_bkwhite = 1, style_bkgray = 2, style_bkgray_xp = 3, style_bkamb = 4;
    int menubkstyle = style_bknormal;

    /// Registers what lies below the items of the window's menu. These items themselves would stand in a menu bar.
    void of_registerwindow(const host::window& aw_win);
    /// Shows or hides an item of the window that was registered last.
    void of_setvisible(host::menu_item& am_menu, bool ab_visible);

    /// Which part of the width the texts of a menu take beside their keys: from 0 to 1.
    double of_getshortcutkeyrate(const host::menu_item& am_menu) const;
    bool of_iswhitespace(const QString& as_source) const;

private:
    QSize of_measureitem(const ust_menuinfo& item) const override;
    void of_drawitem(host::canvas& on, const QRect& box, bool selected, const ust_menuinfo& item) const override;
    void of_drawnormalitem(host::canvas& on, const QRect& box, const ust_menuinfo& item) const;
    void of_drawselectitem(host::canvas& on, const QRect& box, const ust_menuinfo& item) const;
    void draw_separator(host::canvas& on, const QRect& box) const;
    void draw_texts(host::canvas& on, const QRect& box, const ust_menuinfo& item, look look) const;
    static void draw_mark(host::canvas& on, const QRect& box, const ust_menuinfo& item, int margin);
    static void of_drawchecked(host::canvas& on, const QRect& box);

    host::ref<const host::window> iw_win;
};
