#pragma once

#include "host/window/application.h"
#include "host/window/tool_tip.h"

/// How a control wants its tip. The text is the control's tag.
struct tip_design {
    enum kind { no_tip, box, balloon };

    kind tooltiptype = no_tip;
    bool tooltiptitle = false;                   ///< the tip has a title line
    host::icon title = host::icon::information;  ///< the symbol and text of that line
    int tooltipmaxwidth = 500;
    host::colour tooltipbkcolor = host::rgb(255, 255, 231);
    host::colour tooltiptextcolor = 0;
};

/// The tips of one control, or of several that look alike. They are known by number.
class n_tooltip : public host::tool_tip {
public:
    /// Shows the control's tag in its own design when the mouse rests on it.
    int of_controlregister(host::control& controlobject, const tip_design& design);
    /// `tipstyle` 0 is a balloon; `title` a symbol: 0 none, 1 information, 2 warning, 3 error. Returns the number of
    /// the new tip, or -1 after a message.
    int of_controlregister(host::control& controlobject, int tipstyle, const QString& tip, int title,
                           const QString& titlename, int maxwidth, host::colour bkcolor, host::colour textcolor);
    /// The same in the present look; there must have been a registration before.
    int of_addtool(host::control& ado_object, const QString& as_tiptext, int ai_flags = 0);
    int of_removetool(host::control& ado_object, int ai_toolid);

    void of_settiptext(host::control& ado_object, int al_uid, const QString& as_tiptext);
    void of_updatetiprect(host::control& ado_object, int al_uid, int al_left, int al_top, int al_right, int al_bottom);
    void of_settiptitle(int ai_icon, const QString& as_title) { set_title(static_cast<symbol>(ai_icon), as_title); }
    void of_setmaxwidth(int al_maxwidth) { set_maximum_width(al_maxwidth); }
    void of_settipbkcolor(host::colour aul_color) { set_backcolor(aul_color); }
    void of_settiptextcolor(host::colour aul_color) { set_textcolor(aul_color); }
    void of_setfont(const QFont& hfont) { set_font(hfont); }
    QFont of_getfont() const { return font(); }

    void of_settrack(host::control& ado_object, int ai_uid, bool ab_status) { track(ado_object, ai_uid, ab_status); }
    void of_settipposition(int ai_x, int ai_y) { set_position(ai_x, ai_y); }
    void of_relaymsg(host::control& ado_object) { relay(ado_object); }
};
