#pragma once

#include "zu_base/common/pressing.h"

/// A picture over a caption, without an edge until the mouse comes. Its tag is its caption. A click reaches what holds
/// the button as the event ue_flatbtn_clicked, with `prop` as the text parameter.
class uo_flat_picbtn : public host::user_object {
public:
    uo_flat_picbtn(host::container& parent, const host::design& placed);

    QString prop = "";
    host::colour fontcolor = 0;

    void of_text(const QString& st_text);
    const QString& of_text() const { return caption_; }
    /// Also the picture under the mouse and the disabled one, where these have none yet.
    void of_picture(const QString& st_picture);
    void of_focuspicture(const QString& st_picture) { focuspicture = st_picture; }
    void of_disablepicture(const QString& st_picture) { disablepicture = st_picture; }
    // 0 is the usual colour.
    void of_backcolor(host::colour lg_backcolor);
    void of_linecolor(host::colour lg_linecolor) { linecolor = lg_linecolor; }
    void of_focuscolor(host::colour lg_focuscolor) { focuscolor = lg_focuscolor; }
    void of_enabled(bool bl_enabled);
    /// After a change of size or colours.
    void of_paint();

protected:
    host::colour backgroundcolor = 0, linecolor = 0, focuscolor = 0;
    QString picture = "", focuspicture = "", disablepicture = "";

private:
    void draw(host::canvas& on) const;

    pressing mouse_{*this, {.needs_press = false, .rises_when_moved = true}};
    QString caption_ = "";
};
