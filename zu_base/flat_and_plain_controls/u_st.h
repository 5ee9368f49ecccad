/*
 * Gives kdr_u_st an empty text and a raised border by default, over which the values in `placed`
 * are laid.
 */
#pragma once

#include "zu_base/common/kdr_u_st.h"

/// A plain raised bar.
class u_st : public kdr_u_st {
public:
    u_st(host::container& parent, const host::design& placed)
        : kdr_u_st{
              parent,
              host::design{.text = "", .textcolor = host::button_face, .borderstyle = host::border_style::raised}.with(
                  placed)} {}
};
