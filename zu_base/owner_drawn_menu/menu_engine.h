#pragma once

#include "host/drawing/canvas.h"
#include "host/menu/menu.h"

/// What the painters of menus share: the items that they know, their pictures, gradients and boxes.
///
///     engine.of_registermenu(m_tools);
///     host::pop_menu(m_tools, cb_tools, 0, 96, &engine);
///
/// An item shows its `toolbarpicture`: a file by its name with the ending, "pic\\Save.ico" or .bmp, or a built-in
/// picture, "Update5!".
class menu_engine : public host::object, public host::menu_painter {
public:
    // For the styles with a gradient.
    host::colour color_start = color_activecaption, color_end = color_menu;

    /// Registers the visible items, with all that lies below them. Items without that look plain: call it again when
    /// new ones have appeared.
    void of_registermenu(host::menu_item& am_menu, int ai_level = 0);

    // The place of an item among the known ones, from 1, or 0: by its number, its text with or without a key, its name.
    int of_find_byid(long al_itemid) const;
    int of_find_byname(const QString& as_itemname) const;
    int of_find_bymenuid(const QString& as_itemname) const;
    /// Gives a picture to an item without one. With "id" for a type the item is known by its name, otherwise by its
    /// text.
    void of_setmenuicon(const QString& as_type, const QString& as_itemname, const QString& as_icon);

    static void of_color2rgb(long lg_color, int& r, int& g, int& b);
    /// Whether a flag, by its value, is in a sum of flags.
    static bool of_containselement(long al_src, long al_exponent) {
        return al_exponent != 0 && al_src / al_exponent % 2 == 1;
    }

    QSize measure(const host::menu_item& item) final;
    void draw(host::canvas& on, const host::drawn_item& drawn) final;

protected:
    // Colours of the system.
    static constexpr host::colour color_background = 134217729, color_activecaption = 134217730, color_menu = 134217732,
                                  color_menutext = 134217735, color_highlight = 134217741,
                                  color_highlighttext = 134217742, color_btnface = 134217743, color_infobk = 134217752;

    struct ust_menuinfo {
        host::ref<host::menu_item> menupt;
        QString itemname, shortcutkey;
        QString icon;  ///< the name of the picture, or nothing
        int level;     ///< 0 in the first pop-up
    };

    virtual QSize of_measureitem(const ust_menuinfo& item) const = 0;
    /// The box lies in the whole pop-up.
    virtual void of_drawitem(host::canvas& on, const QRect& box, bool selected, const ust_menuinfo& item) const = 0;

    /// The height of a line of menus, from which items take theirs.
    static constexpr int menu_line = 19;
    /// The width of text and key in the large font. They are drawn in a smaller one, which leaves some room between
    /// them.
    static int text_width(const ust_menuinfo& item);
    static QFont large_font();

    static QString caption(const ust_menuinfo& item);
    enum class look { enabled, disabled, selected };
    /// A disabled text looks engraved, a selected one keeps the colour.
    static void of_drawtext(host::canvas& on, const QString& as_text, const QRect& box, unsigned layout, look look);
    static void draw_icon(host::canvas& on, const ust_menuinfo& item, QPoint at, int size, bool enabled = true);

    struct framed {
        host::colour edge, filling;
    };
    static constexpr framed violet{host::rgb(80, 80, 165), host::rgb(185, 185, 215)},
        orange{host::rgb(255, 131, 6), host::rgb(255, 196, 136)};
    static void of_xprect(host::canvas& on, const QRect& rect, const framed& colours) {
        on.box(rect, colours.filling, colours.edge);
    }

    static host::colour readable_on(host::colour ground);
    enum class bands { rightward, downward, upper_half, from_both_edges };
    /// A gradient in steps, from one step behind the first colour to a little before the last one. Texts get a colour
    /// that can be read on it, at its beginning where it runs to the right.
    static void of_fillwithgradient(host::canvas& on, const QRect& rect, host::colour colorfrom, host::colour colorto,
                                    bands bands);

private:
    int of_add(host::menu_item& am_menu, int ai_level);
    const ust_menuinfo* known(const host::menu_item& item) const;

    std::vector<ust_menuinfo> ist_menuinfo;
};
