#pragma once

#include "zu_base/common/drawn_button.h"

/// A button with a picture over its caption and an edge that shows under the mouse. Its tag is its caption.
class picture_over_caption : public drawn_button {
public:
    host::colour fontcolor = 0;

    void of_text(const QString& st_text);
    const QString& of_text() const { return caption_; }
    /// Sets the normal picture, and those under the mouse and of the disabled button too where they have none yet.
    void of_picture(const QString& st_picture);
    void of_focuspicture(const QString& st_picture) { focuspicture = st_picture; }
    void of_disablepicture(const QString& st_picture) { disablepicture = st_picture; }
    // 0 is the usual colour.
    void of_backcolor(host::colour lg_backcolor);
    void of_linecolor(host::colour lg_linecolor) { linecolor = lg_linecolor; }
    void of_focuscolor(host::colour lg_focuscolor) { focuscolor = lg_focuscolor; }
    void of_enabled(bool bl_enabled);
    /// To be called after a change of size or colours.
    void of_paint();

    host::event<> ue_clicked{*this, "ue_clicked"};

protected:
    struct layout {
        int picture_y, caption_y, caption_height;
        int edge_x;  ///< where the lower edge begins
    };
    picture_over_caption(host::container& parent, const host::design& placed, pressing::rules rules, layout layout);
    /// Takes its caption and colours from its tag and surroundings.
    void start();

    host::colour backgroundcolor = 0, linecolor = 0, focuscolor = 0;
    QString picture = "", focuspicture = "", disablepicture = "";
    void draw(host::canvas& on) const;

private:
    void show_colours();

    layout layout_;
    QString caption_ = "";
};
