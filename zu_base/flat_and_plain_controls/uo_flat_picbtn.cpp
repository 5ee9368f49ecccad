/*
 * Configures picture_over_caption and reports a click to the parent as ue_flatbtn_clicked, with
 * prop as its value.
 */
#include "zu_base/flat_and_plain_controls/uo_flat_picbtn.h"

uo_flat_picbtn::uo_flat_picbtn(host::container& parent, const host::design& placed)
    : picture_over_caption{parent,
                           host::design{.width = 457, .height = 308}.with(placed),
                           {.needs_press = false, .rises_when_moved = true},
                           {.picture_y = 44, .caption_y = 200, .caption_height = 84, .edge_x = -5}} {
    ue_clicked.extend([this] {
        // A parent that isn't a host::object gives null here, and the click isn't passed on.
        if (auto* holder = dynamic_cast<host::object*>(&this->parent()))
            holder->trigger(u"ue_flatbtn_clicked", 0, prop);
    });
    constructor.extend([this] { start(); });
}
