#pragma once

#include "zu_base/common/key_button.h"

/// A button with blue edges when it has the focus and orange ones under the mouse. Its tag is its caption.
class uo_xpbutton : public host::user_object {
public:
    uo_xpbutton(host::container& parent, const host::design& placed);

    /// One of the built-in pictures, "Update5!"; any other name is refused.
    QString picture_name = "";
    void of_addpicture(const QString& as_picturename);
    void of_showpic();
    void of_text(const QString& as_text);
    void of_backcolor(host::colour al_backcolor) { set_backcolor(al_backcolor); }
    /// Takes the background of its parent, as at first.
    void of_setcolor();
    void of_enabled(bool ab_enabled);
    void of_setfoucs() { cb_focus.set_focus(); }
    void of_default(bool ab_default) { cb_focus.set_default(ab_default); }
    void of_cancel(bool ab_cancel) { cb_focus.set_cancel(ab_cancel); }
    /// To be called after a change of size.
    void of_setposition() { redraw(); }
    // A look that lasts until the mouse or a key changes it.
    void of_drawnormal() { mouse_.show(pressing::flat); }
    void of_drawraised() { mouse_.show(pressing::raised); }
    void of_drawlowered() { mouse_.show(pressing::lowered); }
    void of_drawenabled() { of_drawnormal(); }
    void of_drawdisabled() { mouse_.show(pressing::greyed); }
    /// The inner line that a raised button has.
    void of_showln2(bool bl_show);

    /// Where picture and caption lie, in units.
    struct places {
        QRect picture, caption;
    };
    places of_calc(bool lowered) const;

    host::event<> clicked{*this, "clicked"};

protected:
    host::colour raisedcolor = host::rgb(232, 232, 230);
    host::colour loweredcolor = host::rgb(224, 224, 216);
    host::colour disabledcolor = host::rgb(248, 244, 232);

private:
    bool greyed() const { return !enabled() || mouse_.shown() == pressing::greyed; }
    void draw(host::canvas& on) const;
    void draw_frame(host::canvas& on, int look) const;

    pressing mouse_{*this, {.leaving_cancels = false}};
    key_button cb_focus{*this, mouse_};
    QString shown_picture_ = "";
    bool ln2_shown_ = false;
};
