/*
 * Moves the border between panes in two stages. While the left button is held, of_mousemove moves
 * only the bar and remembers in dragged_from_ where it started; on release of_lbuttonup applies
 * the whole distance to the panes. Panes have to be registered on both sides before a drag has any
 * effect. Each one's last known place is kept with it and brought up to date before it is changed.
 */
#include "zu_base/split_bars/split_bar.h"

#include <algorithm>

#include "host/window/window.h"

// The order lets an axis serve as index: [axis] is the position and [axis + 2] the size, so axis 1
// reads y and height.
static std::array<int, 4> place_of(const host::control& pane) {
    return {pane.x(), pane.y(), pane.width(), pane.height()};
}

// The direction is settled once from the first size: 20 by 1200 gives axis 0 and thickness 20, and
// the default 535 by 20 gives axis 1. A square bar counts as upright.
split_bar::split_bar(host::container& parent, const host::design& placed)
    : static_text{parent, host::design{.width = 535, .height = 20, .bringtotop = true}.with(placed)},
      axis_{width() > height() ? 1 : 0},
      thickness_{std::min(width(), height())} {
    set_backcolor(barcolor_);
    set_pointer(pointers_[axis_]);
    ue_mousemove.extend([this](unsigned long flags, int, int) {
        if (flags & 1)
            of_mousemove();
    });
    ue_lbuttonup.extend([this] { of_lbuttonup(); });
}

// Drops panes that have been closed in the meantime, so callers can use each `pane` without a
// check. Go through this function rather than panes_ before touching a pane.
std::vector<split_bar::neighbour>& split_bar::panes(int side) {
    std::erase_if(panes_[side], [](const auto& one) { return !one.pane; });
    return panes_[side];
}

int split_bar::of_register(const host::ref<host::control>& pane, int side) {
    // Turns the side into an index: right (2) on an upright bar is 2 - 1 = 1, above (3) on a lying
    // one is 3 - 3 = 0.
    const int first = axis_ == 0 ? left : above;
    if (!pane || (side != first && side != first + 1))
        return -1;
    for (const auto& list : panes_)
        if (std::ranges::find(list, pane, &neighbour::pane) != list.end())
            return -1;
    panes_[side - first].push_back({pane, place_of(*pane)});
    return 1;
}

int split_bar::of_setbarcolor(long color) {
    if (color < 0)
        return -1;
    barcolor_ = color;
    set_backcolor(color);
    return 1;
}

int split_bar::of_setbarmovecolor(long color) {
    if (color < 0)
        return -1;
    barmovecolor_ = color;
    return 1;
}

int split_bar::of_setminobjectsize(int size) {
    if (size < 0)
        return -1;
    minobjectsize_ = size;
    return 1;
}

int split_bar::set_pointer_of(int axis, const QString& name) {
    if (name.trimmed().isEmpty())
        return -1;
    pointers_[axis] = name;
    // A name for the other direction is only stored.
    if (axis == axis_)
        set_pointer(name);
    return 1;
}

int split_bar::of_getextremepoint(int extreme) {
    if (extreme < leftmost || extreme > bottommost)
        return -1;
    const int axis = extreme < topmost ? 0 : 1;
    const bool first = extreme == leftmost || extreme == topmost;
    std::vector<int> edges;
    for (const auto& one : panes(first ? 0 : 1)) {
        const auto now = place_of(*one.pane);
        edges.push_back(now[axis] + (first ? 0 : now[axis + 2]));
    }
    if (edges.empty())
        return -1;
    // The pane reaching least far out sets the limit. With a left pane from 0, a right pane ending
    // at 2000, and 20 for both thickness and least size, the bar may stand from 20 to 1960.
    return first ? std::ranges::max(edges) + minobjectsize_ : std::ranges::min(edges) - thickness_ - minobjectsize_;
}

/// The pointer, held between the extremes.
int split_bar::wanted_place() {
    const auto* inside = dynamic_cast<const host::control*>(&parent());
    const int pointer = axis_ == 0 ? (inside ? inside->pointer_x() : holder().pointer_x())
                                   : (inside ? inside->pointer_y() : holder().pointer_y());
    // Both callers check between_panes() first, so the -1 for a missing side can't be taken for a
    // limit here.
    const int lowest = of_getextremepoint(axis_ == 0 ? leftmost : topmost);
    const int highest = of_getextremepoint(axis_ == 0 ? rightmost : bottommost);
    return pointer < lowest ? lowest : std::min(pointer, highest);
}

void split_bar::go_to(int place) {
    // The qualifier is needed because this class's own place() hides the one of control.
    if (axis_ == 0)
        control::place(place, y(), thickness_, height());
    else
        control::place(x(), place, width(), thickness_);
}

int split_bar::of_mousemove() {
    if (!between_panes())
        return -1;
    // Set only at the first step, so the distance at the end covers the whole drag.
    if (!dragged_from_)
        dragged_from_ = place();
    bring_to_top();
    set_backcolor(barmovecolor_);
    const auto before = place_of(*this);
    go_to(wanted_place());
    if (ib_performredraw && place() != before[axis_])
        of_redraw(before[0], before[2], before[1], before[3]);
    return 1;
}

int split_bar::of_redraw(int prevx, int prevwidth, int prevy, int prevheight) {
    const int from = axis_ == 0 ? prevx : prevy, to = from + (axis_ == 0 ? prevwidth : prevheight);
    for (const int side : {0, 1})
        for (const auto& one : panes(side)) {
            const auto now = place_of(*one.pane);
            // For a bar that stood from 800 to 820, a pane starting at 820 is repainted, but one
            // ending at 800 is not.
            if (now[axis_] <= to && now[axis_] + now[axis_ + 2] > from)
                one.pane->redraw();
        }
    return 1;
}

int split_bar::of_updateobjectdata() {
    static constexpr int tolerance = 5;
    for (const int side : {0, 1})
        for (auto& one : panes(side)) {
            const auto now = place_of(*one.pane);
            // A stored 800 survives a measured 803 but is replaced by 806, so small differences
            // don't add up from drag to drag.
            for (std::size_t i = 0; i < now.size(); ++i)
                if (std::abs(one.place[i] - now[i]) > tolerance)
                    one.place[i] = now[i];
        }
    return 1;
}

int split_bar::of_lbuttonup() {
    if (!between_panes())
        return -1;
    bring_to_top();
    set_backcolor(barcolor_);
    // A click without movement only gives the bar its normal colour back.
    if (!dragged_from_)
        return 0;
    // Has to be worked out before the panes change, since their edges set the limits. Emptying
    // dragged_from_ lets the next drag start afresh.
    const int target = wanted_place();
    const int moved = target - *std::exchange(dragged_from_, std::nullopt);
    of_updateobjectdata();
    go_to(target);
    // From 800 to 900, a first pane 800 wide becomes 900 wide. A second one at 820 with width 1180
    // goes to 920 with width 1080, so its outer edge at 2000 stays.
    for (auto& one : panes(0)) {
        one.place[axis_ + 2] += moved;
        one.pane->set_size(one.place[2], one.place[3]);
    }
    for (auto& one : panes(1)) {
        one.place[axis_] += moved;
        one.place[axis_ + 2] -= moved;
        one.pane->place(one.place[0], one.place[1], one.place[2], one.place[3]);
    }
    return 1;
}
