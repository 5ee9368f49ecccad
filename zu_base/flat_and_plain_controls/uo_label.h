#pragma once

#include "host/window/controls.h"

/// A caption with an offset copy behind it: a shadow, or one that makes it look raised. Settings show when setlabeltext
/// runs.
class uo_label : public host::user_object {
public:
    uo_label(host::container& parent, const host::design& placed);

    QString labeltext = "自定义标签", labelpicturename = "";
    QString labelfontname = "";                                            ///< the program's own, when empty
    int labeltextsize = 9;                                                 ///< points
    bool text_bold = false, text_italic = false, text_underline = false;   ///< never taken back
    bool text_left = false, text_right = false, text_center = true;        ///< the last one counts
    bool text_shadown = false, text_raised = false, text_lowered = false;  ///< the first one counts
    int shadownleftsize = 6, shadowntopsize = 6, topspace = 12;            ///< units
    host::colour labeltextcolor = host::rgb(0, 0, 255), labeltextshadowcolor = host::white;
    host::colour labelbkcolor = host::white;  ///< at first that of the control

    host::event<> setlabeltext{*this, "setlabeltext"};
    void setlabelsize(long labelwidth, long labelheight);
    // These hold until setlabeltext runs again.
    void setlabelcolor(long labelcolor1, long labelcolor2);
    void setlabel(const QString& labelstring);

private:
    struct copy {
        int x = 0, y = 0;
        host::colour colour = 0;
    };
    void take_over();
    void draw(host::canvas& on) const;

    copy caption_, behind_;
    bool behind_shown_ = true;
    QString text_ = "", picture_ = "";
    QFont font_;
    unsigned alignment_ = 0;
};
