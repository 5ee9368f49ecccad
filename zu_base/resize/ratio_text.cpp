/*
 * Turns places and sizes into fractions of a window, kept as text in the tags, and turns them back
 * at a new size. record_ratios has to run before apply_ratios, which starts from the tag each time
 * and not from the current place, so rounding does not add up over many resizes.
 */
#include "zu_base/resize/ratio_text.h"

#include <algorithm>

#include "host/value/decimal.h"
#include "host/window/controls.h"

using host::control_type;

static bool is_one_of(control_types types, control_type type) {
    return std::find(types.begin(), types.end(), type) != types.end();
}

// Three decimals are kept: 686 of 2853 becomes 0.240, which gives back 684 at the same width, so
// even a resize to the old size can shift a control slightly.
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

void split_ratios(const QString& text, QString& x, QString& y, QString& width, QString& height) {
    // apply_ratios passes in fresh strings, so after this return they are still null and share
    // keeps the current values.
    if (text.isEmpty())
        return;
    // A slash at the end yields one empty part too many, which is dropped; an empty part in the
    // middle stays, so the others keep their positions.
    QStringList parts = text.split('/');
    if (parts.last().trimmed().isEmpty())
        parts.removeLast();
    const auto part = [&](int i) { return i < parts.size() ? parts[i] : QString{}; };
    x = part(0);
    y = part(1);
    width = part(2);
    height = part(3);
}

/// In single precision 0.29 of 100 is 29, in double precision it would be 28. A text that is no number leaves the value
/// as it is.
static int share(const QString& part, int whole, int now) {
    bool readable = false;
    // The fraction is cut off, not rounded, and the clamp comes before the cast because a float
    // outside the range of int has no defined conversion.
    const float size = part.toFloat(&readable) * static_cast<float>(whole);
    return readable ? static_cast<int>(std::clamp(size, -32768.0F, 32767.0F)) : now;
}

void apply_ratios(const host::container& on, int width, int height, control_types left_alone,
                  const std::function<decltype(split_ratios)>& split) {
    for (host::control* control : on.controls()) {
        if (is_one_of(left_alone, control->type_of()))
            continue;
        // A control that was made after `record_ratios` has no ratios.
        QString part_x, part_y, part_width, part_height;
        split(control->tag(), part_x, part_y, part_width, part_height);
        if (auto* line = dynamic_cast<host::line*>(control)) {
            line->set_ends(share(part_x, width, line->beginx()), share(part_y, height, line->beginy()),
                           share(part_width, width, line->endx()), share(part_height, height, line->endy()));
            continue;
        }
        const int x = share(part_x, width, control->x()), y = share(part_y, height, control->y());
        const int new_width = share(part_width, width, control->width());
        // Check boxes and radio buttons only move. Texts and drop-downs also take their share of
        // the width: one recorded as 0.1 wide gets 300 of 3000, but its height stays.
        switch (control->type_of()) {
            case control_type::check_box:
            case control_type::radio_button:
                control->move_to(x, y);
                break;
            case control_type::drop_down_list_box:
            case control_type::drop_down_picture_list_box:
            case control_type::static_text:
            case control_type::static_hyperlink:
                control->place(x, y, new_width, control->height());
                break;
            default:
                control->place(x, y, new_width, share(part_height, height, control->height()));
        }
    }
}
