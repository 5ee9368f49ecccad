#pragma once

#include "host/window/controls.h"

/// A mask that shows cents only when there are some. Without decimals it would show 12 where 12.40 is paid.
inline constexpr const char* whole_amounts = "###,###,##0.##";

// A line on which a page takes or shows an amount: a frame `y` units down, with a label and a box in it. Amounts that
// the cashier doesn't type are grey.

inline host::design amount_frame(int y) {
    return {.x = 229,
            .y = y,
            .width = 1746,
            .height = 156,
            .backcolor = host::white,
            .border = true,
            .bordercolor = host::rgb(166, 202, 240)};
}

inline host::design amount_label(int y, const char* text) {
    return {.x = 549,
            .y = y + 44,
            .width = 544,
            .height = 64,
            .text = text,
            .textsize = 12,
            .weight = 700,
            .backcolor = host::white};
}

inline host::design amount_box(int y) {
    return {.x = 1147,
            .y = y + 32,
            .width = 786,
            .height = 88,
            .text = "0",
            .textsize = 16,
            .weight = 700,
            .textcolor = host::rgb(255, 0, 0),
            .backcolor = host::white,
            .border = false};
}

inline const host::design not_typed{.textcolor = host::rgb(128, 128, 128)};

inline const host::mask_design typed_amount{.mask = whole_amounts},
    shown_amount{.displayonly = true, .mask = whole_amounts};
