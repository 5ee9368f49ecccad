#pragma once

#include "zu_base/common/drawn_button.h"
#include "zu_base/common/key_button.h"

/// A flat button that rises under the mouse and while it has the focus. Its tag is its caption.
class uo_flat_btn : public drawn_button {
public:
    uo_flat_btn(host::container& parent, const host::design& placed);

    void of_text(const QString& st_text);
    QString of_text() const { return cb_1.text(); }
    void of_backcolor(host::colour lg_backcolor) { set_backcolor(lg_backcolor); }
    /// The background of the raised button.
    void of_focuscolor(host::colour lg_in_focuscolor) { in_focuscolor = lg_in_focuscolor; }
    void of_enabled(bool bl_enabled) { set_enabled(bl_enabled); }
    bool of_enabled() const { return enabled(); }
    /// To be called after a change of size.
    void of_paint() { redraw(); }

    host::event<> clicked{*this, "clicked"};

protected:
    host::colour in_focuscolor = host::rgb(192, 192, 192);

private:
    void draw(host::canvas& on) const;

    key_button cb_1{*this, mouse_};
};
