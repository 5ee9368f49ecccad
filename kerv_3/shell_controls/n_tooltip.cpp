#include "kerv_3/shell_controls/n_tooltip.h"

#include "host/value/text.h"
#include "host/window/control.h"

int n_tooltip::of_controlregister(host::control& controlobject, const tip_design& design) {
    if (design.tooltiptype == tip_design::no_tip)
        return -1;
    create(design.tooltiptype == tip_design::balloon ? shape::balloon : shape::box);
    set_maximum_width(design.tooltipmaxwidth);
    set_backcolor(design.tooltipbkcolor);
    set_textcolor(design.tooltiptextcolor);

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
    set_title(sign, design.tooltiptitle ? text : "");

    const int number = add(controlobject, host::cut_bytes(controlobject.tag(), 119));
    if (number < 0)
        host::message_box("Error", "Cannot register object in the toolwindow control!", host::icon::stop_sign);
    return number;
}
