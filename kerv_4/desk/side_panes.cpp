/*
 * Switches a page between a wide and a narrow layout, working from the list width and pane places
 * recorded at construction rather than from current positions, so that a page in the narrow layout
 * can return exactly to the wide one.
 */
#include "kerv_4/desk/side_panes.h"

#include <algorithm>

side_panes::side_panes(host::control& list, host::control& customer, host::control* commissions)
    : list_{list},
      customer_{customer},
      commissions_{commissions},
      list_width_{list.width()},
      customer_beside_{place_of(customer)},
      commissions_beside_{commissions ? place_of(*commissions) : place{}} {}

side_panes::place side_panes::place_of(const host::control& one) {
    return {one.x(), one.y(), one.width(), one.height()};
}

void side_panes::put(host::control& one, const place& at) {
    one.move_to(at.x, at.y);
    one.set_size(at.width, at.height);
}

void side_panes::fit(int room, int page_height, int list_height) {
    constexpr int below_the_panes = 102, pane_height = 784, narrow_customer = 800, edge = 46;
    const int bottom = page_height - below_the_panes;
    // Without commissions their recorded place is all zero, so the customer's right edge decides.
    const int end =
        std::max(customer_beside_.x + customer_beside_.width, commissions_beside_.x + commissions_beside_.width);
    const bool beside = room >= end;
    const int top = bottom - pane_height;
    // In a room of 4000, a list at x 2130 that was 2066 wide shrinks to 4000 - 46 - 2130 = 1824.
    list_.set_width(beside ? list_width_ : std::min(list_width_, room - edge - list_.x()));
    list_.set_height(beside ? list_height : top - 14 - list_.y());
    // Read after the list was resized, so a lone customer pane gets the list's present width.
    const int customer_width = commissions_ ? narrow_customer : list_.width();
    put(customer_, beside ? customer_beside_ : place{list_.x(), top, customer_width, pane_height});
    if (!commissions_)
        return;
    auto place = commissions_beside_;
    if (!beside)
        place = {list_.x() + customer_width, top, list_.width() - customer_width, pane_height};
    place.height = bottom - place.y;
    put(*commissions_, place);
}
