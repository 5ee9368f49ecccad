#pragma once

#include "zu_base/common/pressing.h"

/// An edit with a flat sunken edge that deepens under the mouse and while it has the focus. Its tag is the first text.
class uo_flat_textbox : public host::user_object {
public:
    uo_flat_textbox(host::container& parent, const host::design& placed);

    void of_text(const QString& st_text) { sle_1.set_text(st_text); }
    QString of_text() const { return sle_1.text(); }
    void of_password(bool bl_password) { sle_1.set_password(bl_password); }
    bool of_password() const { return sle_1.password(); }
    void of_uppercase(bool bl_uppercase) { sle_1.set_uppercase(bl_uppercase); }
    void of_enabled(bool bl_enabled);
    /// Selects all when the focus comes.
    void of_autoselect(bool bl_autoselect) { in_bl_autoselect = bl_autoselect; }
    bool of_autoselect() const { return in_bl_autoselect; }
    void of_selecttext(long lg_beginpos, long lg_length) {
        sle_1.select_text(static_cast<int>(lg_beginpos), static_cast<int>(lg_length));
    }
    void of_setfocus() { sle_1.set_focus(); }
    void of_paint();
    /// Deepens the edge until the pointer leaves or the focus goes.
    void of_down();
    /// Does nothing while the box has the focus.
    void of_flat();

    host::event<> ue_getfocus{*this, "ue_getfocus"};
    host::event<> ue_losefocus{*this, "ue_losefocus"};
    host::event<> ue_modified{*this, "ue_modified"};

private:
    void draw(host::canvas& on) const;

    pressing mouse_{*this, {}};
    host::single_line_edit sle_1{*this, {.taborder = 10, .textsize = 10, .border = false}};
    bool in_bl_autoselect = false, down_ = false;
};
