#pragma once

#include "host/menu/menu.h"
#include "zu_base/common/pressing.h"
#include "zu_base/toolbars/nvo_tooltips.h"
#include "zu_base/toolbars/uo_angle.h"

/// A button with a picture and a caption that stands for an item of a menu: it runs the item's clicked event, or opens
/// its submenu.
///
/// Set the variables, then run its constructor event: it takes them over.
class uo_toolbar_button : public host::user_object {
public:
    uo_toolbar_button(host::container& parent, const host::design& placed);

    QString buttontext = "";  ///< when empty, the button shows its tag
    /// "Normal", "Checked" or "RadioButton". Radio buttons with the same parent are a group, in which one stays down.
    QString buttontype = "Normal";
    QString tooltip = "", picture_name = "";
    int picture_size = 16;        ///< pixels
    QString textalign = "Right";  ///< where the caption stands beside the picture: "Right", "Bottom" or "None"
    int radiogroup = 0;
    bool checked = false;

    void of_buttontext(const QString& text);
    void of_setstyle(const QString& style);
    void of_settooltip(const QString& text);
    /// An empty name keeps the picture.
    void of_setpicture(const QString& name);
    /// 16 or 24.
    void of_setpicturesize(int size) { picture_size = size == 24 ? 24 : 16; }
    void of_setalign(const QString& align);
    void of_setgroup(int group) { radiogroup = group; }
    void of_setmenu(const host::ref<host::menu_item>& item) { im_menuid = item; }
    const host::ref<host::menu_item>& of_getmenu() const { return im_menuid; }
    /// Sets whether the button opens a submenu.
    void of_childmenu(bool on);
    void of_enabled(bool on);
    void of_enabledmenu(bool on);
    void of_setbkcolor(host::colour colour) { set_backcolor(colour); }
    /// Changes between up and down, and doesn't raise `clicked`.
    void of_checked();
    /// "Up", "Down" or "Flat", until the mouse changes it.
    void of_drawbutton(const QString& as_type);

    /// Makes the button as large as its picture and caption.
    void of_setsize();
    /// To be called after a change of size or look.
    void of_setposition();
    /// Where the parts of the button lie, in units.
    struct places {
        QRect picture, caption;
        QPoint triangle;
    };
    places of_places() const;

    host::event<> clicked{*this, "clicked"};

private:
    int caption_width() const;
    bool lowered() const;
    void draw(host::canvas& on) const;
    void choose();

    pressing mouse_{*this, {.leaving_cancels = false, .rests_after_click = true}};
    uo_angle uo_triangle{*this, {.visible = false}};
    nvo_tooltips inv_tooltips;
    host::ref<host::menu_item> im_menuid;
    bool menu_open_ = false;
};
