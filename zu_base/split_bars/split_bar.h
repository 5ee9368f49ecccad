#pragma once

#include <array>
#include <optional>
#include <vector>

#include "host/window/controls.h"

/// A thin bar between panes of one window, page or user object. Dragging it moves the border; the panes follow when the
/// mouse button is released. A bar that is wider than high has its panes above and below.
///
///     uo_zub_splitbar uo_bar{*this, {.x = 800, .width = 20, .height = 1200}};
///     …
///     uo_bar.of_register(dw_members, split_bar::left);
///     uo_bar.of_register(dw_orders, split_bar::right);
///
/// Functions that can refuse return 1 or -1.
class split_bar : public host::static_text {
public:
    enum side { left = 1, right, above, below };
    enum extreme { leftmost = 1, rightmost, topmost, bottommost };

    /// Whether a bar can work on this computer: on every one.
    static bool of_issupported() { return true; }
    /// Refuses a pane that is registered already, and sides that the bar does not have.
    int of_register(const host::ref<host::control>& pane, int side);

    long of_getbarcolor() const { return barcolor_; }
    int of_setbarcolor(long color);
    /// The bar's colour while it is dragged.
    long of_getbarmovecolor() const { return barmovecolor_; }
    int of_setbarmovecolor(long color);
    /// The least size that a drag leaves to a pane.
    int of_getminobjectsize() const { return minobjectsize_; }
    int of_setminobjectsize(int size);
    const QString& of_getverticalpointer() const { return pointers_[0]; }
    int of_setverticalpointer(const QString& name) { return set_pointer_of(0, name); }
    const QString& of_gethorizontalpointer() const { return pointers_[1]; }
    int of_sethorizontalpointer(const QString& name) { return set_pointer_of(1, name); }

    /// The first or last place that the panes leave to the bar; -1 without panes on that side.
    int of_getextremepoint(int extreme);
    /// The bar goes to the pointer, as far as the panes let it.
    int of_mousemove();
    /// Ends the drag; 0 when there was none.
    int of_lbuttonup();
    /// Reads the places of the panes again, which other code may have moved. A pane that is almost where the bar has
    /// put it keeps that place.
    int of_updateobjectdata();
    /// Repaints the panes that a bar at this place touches.
    int of_redraw(int prevx, int prevwidth, int prevy, int prevheight);
    bool ib_performredraw = true;  ///< with each step of a drag

protected:
    split_bar(host::container& parent, const host::design& placed);

    struct neighbour {
        host::ref<host::control> pane;
        std::array<int, 4> place;  ///< x, y, width, height
    };
    /// The panes that are still open on one side: 0 = left or above, 1 = right or below.
    std::vector<neighbour>& panes(int side);

private:
    int set_pointer_of(int axis, const QString& name);
    bool between_panes() { return !panes(0).empty() && !panes(1).empty(); }
    /// The bar's place along the axis on which it moves.
    int place() const { return axis_ == 0 ? x() : y(); }
    int wanted_place();
    void go_to(int place);

    const int axis_, thickness_;  // 0 = across, 1 = up and down
    std::array<std::vector<neighbour>, 2> panes_;
    long barcolor_ = 78682240, barmovecolor_ = 8421504;
    int minobjectsize_ = 20;
    std::array<QString, 2> pointers_{"SizeWE!", "SizeNS!"};
    std::optional<int> dragged_from_;
};
