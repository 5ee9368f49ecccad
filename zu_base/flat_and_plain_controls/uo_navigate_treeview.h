#pragma once

#include "host/window/controls.h"
#include "host/window/tree_view.h"

/// A tree of named items in up to three levels. Parents that are missing are made on the way, with their name as label.
class uo_navigate_treeview : public host::user_object {
public:
    uo_navigate_treeview(host::container& parent, const host::design& placed);

    long of_additem(const QString& as_name, const QString& as_text, const QString& as_picture);
    long of_additem(const QString& as_parent, const QString& as_name, const QString& as_text,
                    const QString& as_picture);
    void of_additem(const QString& as_parent, const QString& as_parent2, const QString& as_name, const QString& as_text,
                    const QString& as_picture);
    /// Opens the first item of the top level, with all below it.
    void of_expand();
    /// Fits the tree into its place; a change of size does so too.
    void of_resize();

    QString defaultpicture = "Structure5!";
    host::event<QString, QString> itemclicked{*this, "itemclicked"};  ///< name, label

private:
    /// The first item below `parent`, 0 = at the top, that has this name, or a new one.
    long parent_named(long parent, const QString& name);
    long add(long parent, const QString& name, const QString& text, const QString& picture);
    void expand(long handle);

    host::line ln_1{*this, {}, {.beginx = 9, .beginy = 16, .endy = 16, .linecolor = host::white}};
    host::line ln_2{*this, {}, {.beginx = 9, .beginy = 20, .endy = 20, .linecolor = host::rgb(128, 128, 128)}};
    host::line ln_3{*this, {}, {.beginx = 9, .beginy = 32, .endy = 32, .linecolor = host::white}};
    host::line ln_4{*this, {}, {.beginx = 9, .beginy = 36, .endy = 36, .linecolor = host::rgb(128, 128, 128)}};
    host::tree_view tv_navigate{
        *this,
        {.y = 48, .taborder = 10, .textsize = 9, .backcolor = 31910120, .borderstyle = host::border_style::lowered},
        false};
};
