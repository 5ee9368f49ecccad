/*
 * Lays one set of optional values over another, for controls and for windows: a member that the
 * second set leaves out keeps the value of the first.
 */
#include "host/window/design.h"

namespace host {
namespace {

template <class Values, class... Members>
void take_over(Values& values, const Values& placed, Members... members) {
    // Asks whether a value is given, not what it is: a placed `visible` of false or `taborder` of
    // 0 still replaces the old one.
    const auto take = [&](auto member) {
        if (placed.*member)
            values.*member = placed.*member;
    };
    (take(members), ...);
}

}  // namespace

design design::with(const design& placed) const {
    auto all = *this;
    using d = design;
    take_over(all, placed, &d::x, &d::y, &d::width, &d::height, &d::text, &d::tag, &d::visible, &d::enabled,
              &d::taborder, &d::textsize, &d::weight, &d::italic, &d::underline, &d::textcolor, &d::backcolor,
              &d::alignment, &d::border, &d::borderstyle, &d::bordercolor, &d::pointer, &d::bringtotop);
    // `box` with a placed `border` of false becomes `none`; a style placed along with it wins.
    if (placed.border == false && !placed.borderstyle)
        all.borderstyle = border_style::none;
    return all;
}

window_design window_design::with(const window_design& descendant) const {
    auto all = *this;
    using d = window_design;
    take_over(all, descendant, &d::x, &d::y, &d::width, &d::height, &d::title, &d::tag, &d::windowtype, &d::titlebar,
              &d::controlmenu, &d::minbox, &d::maxbox, &d::resizable, &d::border, &d::center, &d::backcolor, &d::icon,
              &d::windowstate, &d::bringtotop, &d::notice, &d::at_once);
    return all;
}

}  // namespace host
