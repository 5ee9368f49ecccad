#pragma once

#include "host/window/controls.h"
#include "zu_base/common/kdr_u_em.h"

// Controls that several pages of the member centre have.

/// Text before an entry, or a note.
class page_label : public host::static_text {
public:
    page_label(host::container& parent, const host::design& placed)
        : static_text{parent,
                      host::design{
                          .height = 60, .textsize = 10, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white}
                          .with(placed)} {}
};

/// The pale blue frame behind an entry.
class entry_panel : public host::static_text {
public:
    entry_panel(host::container& parent, const host::design& placed)
        : static_text{parent, host::design{.height = 156,
                                           .enabled = false,
                                           .backcolor = host::white,
                                           .border = true,
                                           .bordercolor = host::rgb(166, 202, 240)}
                                  .with(placed)} {}
};

/// The frame of a page's working area.
class work_frame : public host::rectangle {
public:
    work_frame(host::container& parent, const host::design& placed)
        : rectangle{parent,
                    host::design{.x = 50, .y = 204, .width = 2039, .height = 1540}.with(placed),
                    {.linecolor = host::rgb(192, 192, 192)}} {}
};

/// A number in large digits.
class points_box : public kdr_u_em {
public:
    points_box(host::container& parent, const host::design& placed, const host::mask_design& own)
        : kdr_u_em{parent,
                   host::design{.width = 480, .height = 88, .text = "0", .textsize = 16, .weight = 700, .border = false}
                       .with(placed),
                   own} {}
};
