#pragma once

#include "zu_base/common/kdr_n_tooltip.h"
#include "zu_base/common/pressing.h"

/// The settings of a picture button. Where a picture has no name, the normal one is shown.
struct zub_picture_design {
    QString buttontext = "None", tooltip = "";
    QString normalpicturename = "", moveinpicturename = "", disablpicturename = "";
    QString picturedownname = "";           ///< of a checked button under the mouse
    int buttonwidth = 0, buttonheight = 0;  ///< pixels; where one is 0 the button keeps the size of its place
    host::colour buttontextcolor = host::window_text;
    host::colour pmaskcolor = host::rgb(192, 192, 192);  ///< see-through in pictures that have no transparency
    bool is_default = false;                             ///< Enter clicks it while it has the focus
    bool cancel = false;                                 ///< Esc raises ue_cancel, wherever the focus is
    bool checked = false;
};

/// What the picture buttons share: a small picture, a caption in one line, and a raised or sunken edge.
class zub_picture_button : public host::user_object, public zub_picture_design {
public:
    /// To be called after a change of pictures. Shows the button.
    void of_setbitmap(host::colour al_picturemaskcolor);
    virtual void of_setenabled(bool ab_enabled);
    bool of_getenabled() const { return buttonenabled; }
    void of_settooltip(const QString& as_tiptext) { iuo_tooltip.settiptext(*this, ii_tooltipid, as_tiptext); }
    void of_set_back_color(host::colour al_back_color) { set_backcolor(al_back_color); }
    void of_pixelresize(int ai_pixelwidth, int ai_pixelheight);

    /// Where picture and caption lie at rest, in units.
    struct places {
        QRect picture;
        QPoint caption;
    };
    places at_rest() const;

    host::event<unsigned long, long> clicked{*this, "clicked"};

protected:
    enum state { resting, hovered, pushed };

    /// `picture_x` is the place of the picture beside a caption.
    zub_picture_button(host::container& parent, const host::design& placed, const zub_picture_design& look,
                       int picture_x);

    virtual host::colour ground() const { return backcolor(); }
    virtual host::colour ink() const { return buttontextcolor; }
    virtual QString picture() const;
    virtual bool sunken() const { return shown() == pushed; }

    void turn_to(state look);
    /// A disabled button always rests.
    state shown() const { return buttonenabled ? shown_ : resting; }

    bool buttonenabled = true;
    pressing mouse{*this, {.leaving_cancels = false, .right_edge_inside = true, .steps = true}};

private:
    void draw(host::canvas& on) const;

    int picture_x_;
    state shown_ = resting;
    kdr_n_tooltip iuo_tooltip;
    int ii_tooltipid = 0;
};
