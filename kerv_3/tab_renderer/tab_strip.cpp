/*
 * Places the visible labels from left to right in two passes, then tells which one a point hits.
 * The first pass settles x and width and keeps just the row number in y. The second turns that
 * number into pixels, once the selected label's row and the count of used rows are known. Labels
 * that are not placed keep an empty rectangle.
 */
#include "kerv_3/tab_renderer/tab_strip.h"

namespace {

constexpr int arrow_side = 16, room_for_arrows = 40;

}  // namespace

tab_strip::tab_strip(const std::vector<label>& labels, const room& room)
    : places(labels.size()), hidden_left{room.first > 1} {
    const int width = room.size.width();
    const int arrows_top = room.below ? room.size.height() - 5 - arrow_side : 5;
    left_arrow = {width - 36, arrows_top, arrow_side, arrow_side};
    right_arrow = {width - 21, arrows_top, arrow_side, arrow_side};  // the frames overlap by one pixel

    const int height = (room.height - (room.below ? 8 : 9)) / room.rows - 1;
    int x = room.left_space, row = 0, nearest = 0;
    for (auto i = static_cast<std::size_t>(room.first) - 1; i < labels.size(); ++i) {
        const auto& label = labels[i];
        if (!label.visible)
            continue;
        const int margin = room.upright ? 6 : label.picture_width > 0 ? label.picture_width + 17 : 12;
        if (x > room.left_space && row + 1 < room.rows && x + label.text_width + margin > width - room_for_arrows) {
            x = room.left_space;
            ++row;
        }
        // With 150 pixels left, a text of 200 is cut to 65. With 90 left it gets 90, and its
        // margin then pushes it past the limit, so it is hidden.
        const int left = width - x;
        // A text that is too long is cut, where enough of it can still be read.
        const int text = label.text_width <= left ? label.text_width : left >= 100 ? left - 85 : left;
        const int wanted = text + margin;
        if (x + wanted > width - room_for_arrows) {
            hidden_right = true;
            break;
        }
        places[i] = {x, row, wanted, height};
        if (label.selected)
            nearest = row;
        x += wanted + 1;
    }
    const int used = row + 1;
    for (auto& place : places) {
        if (place.isEmpty())
            continue;
        // The rows turn in a circle until the selected one lies next to the pages: with row 1 of
        // three selected, rows 0, 1, 2 get distances 1, 0, 2. Adding `used` keeps the remainder
        // from falling below 0.
        const int behind = (nearest - place.y() + used) % used * (height + 1);
        place.moveTop(room.below ? room.size.height() - room.height + 5 + behind : room.height - 6 - height - behind);
    }
}

int tab_strip::label_at(QPoint at) const {
    for (std::size_t i = 0; i < places.size(); ++i)
        if (inside(places[i], at))
            return static_cast<int>(i) + 1;
    return 0;
}

bool inside(const QRect& place, QPoint at) {
    return place.adjusted(1, 1, 0, 0).contains(at);
}
