#include "zu_base/resize/ratio_text.h"

#include <algorithm>

#include "host/value/decimal.h"
#include "host/window/controls.h"

using host::control_type;

static bool is_one_of(control_types types, control_type type) {
    return std::find(types.begin(), types.end(), type) != types.end();
}

static QString ratio(int value, int whole) {
    return (host::decimal{value} / whole).round(3).to_text();
}

void record_ratios(const host::container& on, int width, int height, control_types left_alone) {
    for (host::control* control : on.controls()) {
        if (is_one_of(left_alone, control->type_of()))
            continue;
        const auto text = [=](int x, int y, int x2, int y2) {
            return ratio(x, width) + "/" + ratio(y, height) + "/" + ratio(x2, width) + "/" + ratio(y2, height);
        };
        if (const auto* line = dynamic_cast<host::line*>(control))
            control->set_tag(text(line->beginx(), line->beginy(), line->endx(), line->endy()));
        else
            control->set_tag(text(control->x(), control->y(), control->width(), control->height()));
    }
}

void apply_ratios(const host::container& on, int width, int height, control_types left_alone) {
    for (host::control* control : on.controls()) {
        // A control made after the recording has no fractions.
        const QStringList parts = control->tag().split('/');
        if (parts.size() < 4 || is_one_of(left_alone, control->type_of()))
            continue;
        // Single precision: 0.29 of 100 is 29.
        const auto scaled = [&parts](int part, int whole) {
            return static_cast<int>(parts[part].toFloat() * static_cast<float>(whole));
        };
        const int x = scaled(0, width), y = scaled(1, height), x2 = scaled(2, width), y2 = scaled(3, height);
        switch (control->type_of()) {
            case control_type::line:
                dynamic_cast<host::line&>(*control).set_ends(x, y, x2, y2);
                break;
            case control_type::check_box:
            case control_type::radio_button:
                control->move_to(x, y);
                break;
            case control_type::drop_down_list_box:
            case control_type::drop_down_picture_list_box:
            case control_type::static_text:
            case control_type::static_hyperlink:
                control->place(x, y, x2, control->height());
                break;
            default:
                control->place(x, y, x2, y2);
        }
    }
}
