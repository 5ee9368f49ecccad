#pragma once

#include "zu_base/common/drawn_button.h"

/// The title bar of a group. Its tag is its caption.
class uo_qq_header : public drawn_button {
public:
    static constexpr int header_height = 92;

    uo_qq_header(host::container& parent, const host::design& placed);

    void of_text(const QString& st_text);
    const QString& of_text() const { return caption_; }
    void of_backcolor(host::colour lg_backcolor) { set_backcolor(lg_backcolor); }
    /// The background under the mouse.
    void of_focuscolor(host::colour lg_in_focuscolor) { in_focuscolor = lg_in_focuscolor; }
    void of_enabled(bool bl_enabled);
    bool of_enabled() const { return enabled(); }
    /// To be called after a change of size.
    void of_paint() { redraw(); }

    /// The mouse button was released on the title, wherever it was pressed.
    host::event<> ue_clicked{*this, "ue_clicked"};

private:
    void draw(host::canvas& on) const;

    host::colour in_focuscolor = host::rgb(192, 192, 192);
    QString caption_ = "HeaderTitle";
};
