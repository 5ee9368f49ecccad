#include "kerv_3/shell_controls/n_tooltip.h"

#include "host/value/text.h"
#include "host/window/control.h"

int n_tooltip::of_controlregister(host::control& controlobject, const tip_design& design) {
    struct heading {
        symbol sign;
        const char* text;
    };
    static constexpr heading headings[] = {{symbol::information, "信息"},
                                           {symbol::warning, "错误"},
                                           {symbol::information, "提示"},
                                           {symbol::error, "警告"},
                                           {symbol::none, "提示"}};
    const auto& [sign, text] = headings[static_cast<int>(design.title)];
    return of_controlregister(controlobject, design.tooltiptype == tip_design::balloon ? 0 : 1, controlobject.tag(),
                              static_cast<int>(sign), design.tooltiptitle ? text : "", design.tooltipmaxwidth,
                              design.tooltipbkcolor, design.tooltiptextcolor);
}

int n_tooltip::of_controlregister(host::control& controlobject, int tipstyle, const QString& tip, int title,
                                  const QString& titlename, int maxwidth, host::colour bkcolor,
                                  host::colour textcolor) {
    create(tipstyle == 0 ? shape::balloon : shape::box);
    of_setmaxwidth(maxwidth);
    of_settipbkcolor(bkcolor);
    of_settiptextcolor(textcolor);
    of_settiptitle(title, titlename);
    return of_addtool(controlobject, tip);
}

int n_tooltip::of_addtool(host::control& ado_object, const QString& as_tiptext, int) {
    const int number = add(ado_object, host::cut_bytes(as_tiptext, 119));
    if (number < 0)
        host::message_box("Error", "Cannot register object in the toolwindow control!", host::icon::stop_sign);
    return number;
}

int n_tooltip::of_removetool(host::control& ado_object, int ai_toolid) {
    remove(ado_object, ai_toolid);
    return 1;
}

void n_tooltip::of_settiptext(host::control& ado_object, int al_uid, const QString& as_tiptext) {
    set_text(ado_object, al_uid, host::cut_bytes(as_tiptext, 254));
}

void n_tooltip::of_updatetiprect(host::control& ado_object, int al_uid, int al_left, int al_top, int al_right,
                                 int al_bottom) {
    set_rectangle(ado_object, al_uid, {QPoint{al_left, al_top}, QSize{al_right - al_left, al_bottom - al_top}});
}
